/*
 * Compares pairs of versions part by part as numbers, so that 5.10.0 comes after 5.9.3.
 */
#include "shell/VersionUtils.h"

#include <gtest/gtest.h>

namespace {

TEST(VersionUtils, CompareByNumbersNotByText)
{
    // A fourth part makes no difference, "x" counts as 0, and an empty text is older than 0.0.1.
    const struct
    {
        const char* a;
        const char* b;
        int result;
    } cases[] = {
        {"5.5.0", "5.5.0", 0},   {"5.10.0", "5.9.3", 1}, {"5.4.9", "5.5.0", -1}, {"4.9.9", "5.0.0", -1},
        {"5.5.0.7", "5.5.0", 0}, {"5.x.0", "5.0.0", 0},  {"6", "5.9.9", 1},      {"", "0.0.1", -1},
    };
    for (const auto& [a, b, result] : cases)
        EXPECT_EQ(VersionUtils::CompareVersionAToB(a, b), result) << a << " and " << b;
}

} // namespace
