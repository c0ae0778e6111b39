/*
 * Converts surface colours between one colour and several, and to and from JSON text. The
 * conversions return new objects and leave the source alone. Serialize and Deserialize must agree
 * on the key names, and reading is lenient about absent keys but gives null for wrong kinds.
 */
#include "board/SurfaceColors.h"

#include "engine/Json.h"

namespace {

Json WriteColor(Color color)
{
    return {{"r", color.r}, {"g", color.g}, {"b", color.b}, {"a", color.a}};
}

/// Missing channels read as 0; a channel of another kind makes the whole text unreadable.
Color ReadColor(const Json& object)
{
    const auto channel = [&object](const char* key) {
        return object.contains(key) ? object.at(key).get<float>() : 0.0f;
    };
    // Without this check a number or text would pass as a colour of four zeros, since contains is
    // false for anything but an object.
    if (!object.is_object())
        throw std::invalid_argument("a colour is an object");
    return {channel("r"), channel("g"), channel("b"), channel("a")};
}

} // namespace

std::shared_ptr<SURFACE_COLOR_SHADER> SURFACE_COLOR_SHADER::ConvertFromSolidColor(Color color)
{
    return std::make_shared<SURFACE_COLOR_SHADER>(SURFACE_COLOR_SHADER{true, true, color, {}});
}

std::shared_ptr<SURFACE_COLOR_SHADER> SURFACE_COLOR_SHADER::CloneAndConvertToMultipleColors() const
{
    auto colors = Clone();
    // Both entries start as the single colour, so MultipleColorsAreTheSame holds until one is
    // changed.
    colors->multipleTextureColorBlend = {textureColorBlend, textureColorBlend};
    colors->isSolidColor = false;
    return colors;
}

std::shared_ptr<SURFACE_COLOR_SHADER> SURFACE_COLOR_SHADER::CloneAndCovertToSingleColor() const
{
    // Builds a fresh object from the main colour alone; nothing else carries over.
    return ConvertFromSolidColor(GetMainColor());
}

std::vector<Color> SURFACE_COLOR_SHADER::BlendColors() const
{
    return IsSingleColor() ? std::vector{textureColorBlend} : multipleTextureColorBlend;
}

bool SURFACE_COLOR_SHADER::MultipleColorsAreTheSame() const
{
    // Compares the first two entries only, and the size test guards the access.
    return multipleTextureColorBlend.size() > 1 && multipleTextureColorBlend[0] == multipleTextureColorBlend[1];
}

QString SURFACE_COLOR_SHADER::Serialize() const
{
    Json colors; // null for a single colour
    // The first push_back turns the null into an array.
    for (const Color& color : multipleTextureColorBlend)
        colors.push_back(WriteColor(color));
    const Json json{{"flatShader", flatShader},
                    {"isSolidColor", isSolidColor},
                    {"textureColorBlend", WriteColor(textureColorBlend)},
                    {"multipleTextureColorBlend", colors}};
    return QString::fromUtf8(WriteJson(json));
}

std::shared_ptr<SURFACE_COLOR_SHADER> SURFACE_COLOR_SHADER::Deserialize(const QString& text)
{
    const std::optional<Json> json = ReadJson(text.toUtf8());
    if (!json || !json->is_object())
        return nullptr;
    try {
        // An absent flag reads as false; one that is not a boolean throws and ends in the catch
        // below.
        const auto flag = [&json](const char* key) { return json->contains(key) && json->at(key).get<bool>(); };
        auto colors = std::make_shared<SURFACE_COLOR_SHADER>();
        colors->flatShader = flag("flatShader");
        colors->isSolidColor = flag("isSolidColor");
        const auto single = json->find("textureColorBlend");
        colors->textureColorBlend = single == json->end() ? Color::Clear() : ReadColor(*single);
        const auto several = json->find("multipleTextureColorBlend");
        // Null is accepted because Serialize writes it for an empty list.
        if (several != json->end() && !several->is_null()) {
            if (!several->is_array())
                return nullptr;
            for (const Json& color : *several)
                colors->multipleTextureColorBlend.push_back(ReadColor(color));
        }
        return colors;
    } catch (const std::exception&) {
        // A half-filled object is dropped here, so callers get all or nothing.
        return nullptr;
    }
}
