/*
 * Converts colors from and to hex digits; a wrong length or other letters give no color.
 */
#include "engine/Color.h"
#include "engine/Geometry.h"

#include <gtest/gtest.h>

TEST(Color, ReadsAndWritesHexDigits)
{
    EXPECT_EQ(Color::FromHex("#1E90FF")->ToHex(), "1E90FF");
    EXPECT_FLOAT_EQ(Color::FromHex("00000080")->a, 128.0f / 255.0f);
    EXPECT_FALSE(Color::FromHex("12345"));
    EXPECT_FALSE(Color::FromHex("nothex"));
}
