/*
 * Damages model bytes in one way at a time and expects Model::FromBytes() to refuse each.
 */
#include "engine/Model.h"
#include "support/TestModel.h"

#include <functional>
#include <gtest/gtest.h>

namespace {

TEST(ModelTest, TheCardNeverSeesABrokenOne)
{
    EXPECT_TRUE(Model::FromBytes(TestModel().Bytes()));
    EXPECT_FALSE(Model::FromBytes("MDL1"));
    EXPECT_FALSE(Model::FromBytes(TestModel().Bytes().chopped(4)));
    // An index out of range, a triangle short of an index, and a bone number equal to BONES, as
    // valid ones stay below it.
    const std::function<void(TestModel&)> FAULTS[] = {
        [](TestModel& model) { model.Indices[3] = 6; },
        [](TestModel& model) { model.Indices.pop_back(); },
        [](TestModel& model) { model.Vertices[2].Bones[3] = ModelFormat::BONES; },
    };
    for (const auto& damage : FAULTS) {
        TestModel model;
        damage(model);
        EXPECT_FALSE(Model::FromBytes(model.Bytes()));
    }
}

} // namespace
