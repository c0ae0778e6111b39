#include "engine/Lzf.h"
#include "scene2d/ink/Ink.h"

#include <cstdint>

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
