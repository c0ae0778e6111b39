#include "board/ink/Ink.h"
#include "board/ink/InkDefines.h"
#include "engine/Lzf.h"
#include "support/Fuzz.h"

// Ink comes out of project files, which anyone may have written. The first byte says whether the rest is a stored ink
// as it stands in a file, or the graph within one, which few compressed inputs would ever reach.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    if (size == 0)
        return 0;
    const QByteArray rest(reinterpret_cast<const char*>(data + 1), qsizetype(size - 1));
    if (const auto ink = Ink::Load(data[0] & 1 ? rest : Lzf::Compress(rest)); ink && !ink->Strokes.empty())
        if (!Ink::Load(ink->Save()))
            __builtin_trap(); // what was read can be written and read again
    return 0;
}

std::vector<std::string> FuzzSeeds()
{
    Ink ink;
    const auto line = ink.CreateStroke({{0.3f, 0.5f}, {0.4f, -0.5f}});
    line->DrawingAttributes = {Color{0.011f, 0.102f, 0.294f}, 3.0f, 80, 150.0f};
    line->ExtendedProperties.Add(InkDefines::STROKE_LOCKED, -5);
    line->m_BezierPoints = {{1.0f, 2.0f}};
    ink.CreateStroke({});
    const QByteArray stored = ink.Save();
    return {'\1' + stored.toStdString(), '\2' + Lzf::Decompress(stored, 1 << 20).value_or(QByteArray()).toStdString()};
}
