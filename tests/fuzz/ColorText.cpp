#include "engine/Color.h"
#include "support/Fuzz.h"

std::vector<std::string> FuzzSeeds()
{
    return {"#1E90FF", "1e90ff80", "#FFFFFFFF"};
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    const QString text = QString::fromUtf8(reinterpret_cast<const char*>(data), static_cast<qsizetype>(size));
    if (const std::optional<Color> color = Color::FromHex(text))
        if (!(Color::FromHex(color->ToHex())))
            __builtin_trap();
    return 0;
}
