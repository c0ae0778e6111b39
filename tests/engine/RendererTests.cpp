/*
 * Checks the meshes, materials and pixels that renderers and TextDrawing produce. Renderer tests
 * add a component to the fixture's object, change it and read its bounds, mesh or material; text
 * tests draw into a Picture and scan its pixels. Sizes of text depend on the font, so these are
 * compared with a margin or with what TextDrawing measures itself.
 */
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/TextDrawing.h"

#include <gtest/gtest.h>
#include <set>

namespace {

class RendererTest : public testing::Test
{
protected:
    // Clearing the scene also removes m_Object, so the fixture must not delete it.
    ~RendererTest() override { Scene::Clear(); }
    SceneObject* m_Object = SceneObject::Create("object");
};

TEST_F(RendererTest, WritesToItsOwnCopyOfASharedMaterial)
{
    const auto shared = std::make_shared<Material>(Shaders::UNLIT);
    auto* const first = m_Object->Add<MeshRenderer>(Mesh::QuadXY(1, 1), shared);
    auto* const second = m_Object->Add<MeshRenderer>(Mesh::QuadXY(1, 1), shared);
    // The first call puts a copy in place of the shared material, later calls return that same
    // copy. The black stays with the first renderer, while the second still sees the shared white.
    first->OwnMaterial()->SetMainColor(Color::Black());
    EXPECT_EQ(first->OwnMaterial()->MainColor(), Color::Black()) << "no second copy";
    EXPECT_EQ(second->SharedMaterial()->MainColor(), Color::White());
}

TEST_F(RendererTest, OnlyRealChangesAskForANewPicture)
{
    const auto material = std::make_shared<Material>(Shaders::UNLIT);
    // Set before the count is taken, so that the next black is a repetition and not a change from
    // the default white.
    material->SetMainColor(Color::Black());
    const unsigned before = Scene::ChangeCount();
    material->SetMainColor(Color::Black());
    EXPECT_EQ(Scene::ChangeCount(), before);
    material->SetMainColor(Color::White());
    EXPECT_NE(Scene::ChangeCount(), before);
}

TEST_F(RendererTest, OnlyThoseOnShowAreListed)
{
    SceneObject* const child = SceneObject::Create("child", m_Object);
    Renderer* const own = m_Object->Add<SpriteRenderer>();
    Renderer* const below = child->Add<SpriteRenderer>();
    // Compared as sets, so the tests do not depend on the order of the list.
    const auto shown = [] { return std::set(Scene::Renderers().begin(), Scene::Renderers().end()); };
    EXPECT_EQ(shown(), (std::set{own, below}));
    own->SetEnabled(false);
    EXPECT_EQ(shown(), std::set{below});
    m_Object->SetActive(false);
    // Enabling a renderer on an inactive object does not list it yet; it takes both to be on show.
    own->SetEnabled(true);
    EXPECT_TRUE(shown().empty());
    m_Object->SetActive(true);
    EXPECT_EQ(shown(), (std::set{own, below}));
    below->Destroy();
    EXPECT_EQ(shown(), std::set{own});
    m_Object->Destroy();
    EXPECT_TRUE(shown().empty());
}

TEST_F(RendererTest, SpriteStandsOnItsPivot)
{
    auto* const renderer = m_Object->Add<SpriteRenderer>();
    // The sprite is the left 128 of 256 pixels at 128 pixels a unit, so it measures 1 by 1. Its
    // pivot is on the left edge at half height, hence y from -0.5 to 0.5. The texture scale is the
    // share of the picture it uses: 128 / 256 = 0.5 across and 128 / 128 = 1 up.
    renderer->SetSprite({std::make_shared<Picture>(256, 128), {0, 0, 128, 128}, {0, 0.5f}, 128, "logo"});
    EXPECT_EQ(renderer->LocalBounds().Min(), Vector3(0, -0.5f));
    EXPECT_EQ(renderer->LocalBounds().Max(), Vector3(1, 0.5f));
    EXPECT_EQ(renderer->SharedMaterial()->TextureScale(), Vector2(0.5f, 1));
}

TEST_F(RendererTest, LineIsAsWideAsSaidAlsoRoundACorner)
{
    auto* const line = m_Object->Add<LineRenderer>();
    line->SetWidths(2, 2);
    // A width of 2 reaches 1 to either side. The ends are cut flat, so x begins at 0 and y stops
    // at 10, while the corner at (10, 0) is filled out to (11, -1).
    line->SetPoints({{0, 0}, {10, 0}, {10, 10}});
    EXPECT_EQ(line->LocalBounds().Min(), Vector3(0, -1));
    EXPECT_EQ(line->LocalBounds().Max(), Vector3(11, 10));
    line->SetPoints({{5, 5}, {5, 5}});
    EXPECT_TRUE(line->CurrentMesh()->Indices.empty()) << "no length, no line";
}

TEST_F(RendererTest, TextHangsFromItsAnchor)
{
    auto* const text = m_Object->Add<TextRenderer>();
    text->SetText("HOME\nAWAY");
    const QFont font = TextDrawing::Font(20);
    const Bounds bounds = text->LocalBounds();
    // One pixel of text is 0.1 units, so 0.11 allows for one pixel and 0.21 for two. The 0.2 in
    // the height is two lines of 0.1 each.
    EXPECT_NEAR(bounds.Min().x, 0, 0.11f);
    EXPECT_NEAR(bounds.Max().y, 0, 0.11f);
    EXPECT_NEAR(bounds.Size().x, TextDrawing::Width("HOME", font) * 0.1f, 0.21f);
    EXPECT_NEAR(bounds.Size().y, TextDrawing::LineHeight(font) * 0.2f, 0.21f);
    text->SetAnchor(TextRenderer::Anchor::MIDDLE_CENTER);
    EXPECT_NEAR(text->LocalBounds().center.x, 0, 0.11f);
    EXPECT_NEAR(text->LocalBounds().center.y, 0, 0.11f);
}

TEST(TextDrawingTest, MeasuresWhatItDraws)
{
    EXPECT_LE(TextDrawing::LineHeight(TextDrawing::Font(20)), 25);
    // Covers marks above and below the letters, several lines, right-to-left script, and
    // characters that would vanish if the text were read as markup.
    for (const QString text : {"WALTER", "jÿ\nÅgW", "حارس مرمى", "a<b>&amp;"}) {
        SCOPED_TRACE(text.toStdString());
        const QFont font = TextDrawing::Font(48);
        const std::shared_ptr<Picture> picture = TextDrawing::Draw(text, font, Color::White());
        EXPECT_NEAR(picture->Width(), TextDrawing::Width(text, font), 8);
        // Starts with the edges crossed, so a picture without any solid pixel fails both checks
        // below.
        int left = picture->Width();
        int right = 0;
        for (int y = 0; y < picture->Height(); ++y)
            for (int x = 0; x < picture->Width(); ++x)
                if (picture->Pixel(x, y).a > 0.5f) {
                    left = std::min(left, x);
                    right = std::max(right, x);
                }
        EXPECT_LT(left, 12);
        EXPECT_GT(right, picture->Width() - 12);
    }
}

TEST(TextDrawingTest, LinesBeginWhereTheirLanguageDoes)
{
    for (const auto& [text, side] : {std::pair("GOALKEEPER\nI", 0.0f), std::pair("حارس مرمى\nا", 1.0f)}) {
        const auto picture = TextDrawing::Draw(text, TextDrawing::Font(48), Color::White());
        // Rows count from the bottom, so a quarter of the height runs through the second of two
        // lines.
        const int row = picture->Height() / 4; // through the short second line
        for (int x = 0; x < picture->Width(); ++x) {
            if (picture->Pixel(x, row).a > 0.5f) {
                // The second line is a single letter, so it lies at the far side from where a
                // wrongly aligned line would put it: near 0 for left-to-right text, near 1 for
                // right-to-left.
                EXPECT_NEAR(float(x) / float(picture->Width()), side, 0.15f) << text;
            }
        }
    }
}

TEST(TextDrawingTest, LettersHaveTheirExactColorOnlyInside)
{
    const auto digits = TextDrawing::DrawCentered("8", TextDrawing::Font(60), Color::White(), 64, 64, Color::Clear());
    int inside = 0;
    for (int y = 0; y < 64; ++y)
        for (int x = 0; x < 64; ++x) {
            const Color pixel = digits->Pixel(x, y);
            inside += pixel == Color::White();
            // White over clear fades color and alpha alike: a half covered edge pixel has 0.5 in
            // both. Such pixels differ from pure white and are not counted as inside.
            EXPECT_FLOAT_EQ(pixel.r, pixel.a);
        }
    EXPECT_GT(inside, 100);
    EXPECT_EQ(digits->Pixel(0, 0), Color::Clear());
}

TEST_F(RendererTest, EmojiKeepTheirColorsInTextsOfAnyColor)
{
    struct Seen
    {
        int letters = 0, colors = 0;
    };
    // Counts the solid pixels that match the text color and those that look like the flame. The
    // material's tint is multiplied in first, so it does not matter whether the color sits in the
    // picture or in the material.
    const auto look = [](const Picture& picture, Color text, Color tint) {
        Seen seen;
        for (int y = 0; y < picture.Height(); ++y)
            for (int x = 0; x < picture.Width(); ++x) {
                const Color pixel = picture.Pixel(x, y);
                const Color shown{pixel.r * tint.r, pixel.g * tint.g, pixel.b * tint.b, pixel.a};
                if (shown.a < 0.9f)
                    continue;
                const float apart =
                    std::fabs(shown.r - text.r) + std::fabs(shown.g - text.g) + std::fabs(shown.b - text.b);
                seen.letters += apart < 0.05f;
                // The flame has far more red than blue, which none of the three text colors has.
                seen.colors += shown.r > shown.b + 0.3f; // fire
            }
        return seen;
    };
    auto* const renderer = m_Object->Add<TextRenderer>();
    for (const Color color : {Color::Black(), Color::White(), Color(0, 0, 1)}) {
        for (const auto& [text, hasLetters, hasEmoji] :
             {std::tuple("Press", true, false), {"Press 🔥", true, true}, {"🔥", false, true}, {"– “Go”", true, false}}) {
            SCOPED_TRACE(text);
            renderer->SetText(QString::fromUtf8(text));
            renderer->SetColor(color);
            // Called for its effect alone: material and texture must match the new text and color
            // before they are read.
            renderer->CurrentMesh();
            const Material& material = *renderer->SharedMaterial();
            const auto& texture = static_cast<const PictureTexture&>(*material.MainTexture());
            const Seen seen = look(*texture.Source(), color, material.MainColor());
            // Letters are demanded only where the text has some, as an emoji may hold pixels of
            // the text color too. The flame must be there exactly when the text has one.
            EXPECT_TRUE(!hasLetters || seen.letters > 100) << seen.letters;
            EXPECT_EQ(seen.colors > 100, hasEmoji);
        }
    }
}

TEST(TextDrawingTest, ABoxedDigitIsOneEmoji)
{
    const QFont font = TextDrawing::Font(48, true);
    const auto width = [&font](const char* text) { return TextDrawing::Width(QString::fromUtf8(text), font); };
    // Each is a digit or sign followed by a variation selector and an enclosing keycap, three code
    // points that must take the room of a single emoji.
    for (const char* digit : {"1️⃣", "0️⃣", "#️⃣"})
        EXPECT_EQ(width(digit), width("🔥"));
    EXPECT_NEAR(width("LEO 1️⃣0️⃣"), width("LEO 🔥🔥"), 1);
    EXPECT_NEAR(width("ليو 1️⃣"), width("ليو 🔥"), 1);
}

TEST(TextDrawingTest, ShortenedLinesFitAndBeginAsTheyAreWritten)
{
    const QFont font = TextDrawing::Font(13, true);
    for (const char* text :
         {"9-Wolfeschlegelsteinhausenbergerdorff",
          "1️⃣0️⃣ 1️⃣1️⃣ 1️⃣2️⃣ 1️⃣3️⃣ 1️⃣4️⃣ 1️⃣5️⃣",
          "محمد عبد الرحمن عبد العزيز آل سعود"}) {
        const QString line = QString::fromUtf8(text);
        const QString shown = TextDrawing::Shortened(line, font, 120);
        EXPECT_LE(TextDrawing::Width(shown, font), 120) << text;
        // More than half of the 120 must be used, so cutting a line down to almost nothing does
        // not pass. The first characters are compared in the order of writing, which also holds
        // for right-to-left text.
        EXPECT_GT(TextDrawing::Width(shown, font), 60) << text;
        EXPECT_EQ(shown.left(4), line.left(4));
    }
}

TEST_F(RendererTest, OutlinesAreMadeOfLettersAlone)
{
    // An emoji takes the space beside it along, and the joined sequence before "ANA" ends must not
    // leave parts behind. Dashes, accents and plain digits count as letters here.
    for (const auto& [text, letters] : {std::pair("LEO 🔥", "LEO"),
                                        {"⚽", ""},
                                        {"❤️ANA 👩‍🏫", "ANA"},
                                        {"NUÑEZ – 7", "NUÑEZ – 7"},
                                        {"محمد صلاح", "محمد صلاح"}})
        EXPECT_EQ(TextDrawing::WithoutEmoji(QString::fromUtf8(text), TextDrawing::Font(100, true)),
                  QString::fromUtf8(letters));
}

} // namespace
