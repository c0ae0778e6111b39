#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

/// What a program in tests/fuzz defines: some valid inputs to start from, and the reader under test. The reader may
/// refuse an input in any way it likes; it must not crash, hang, or take memory for a size that the input only claims.
std::vector<std::string> FuzzSeeds();
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size);
