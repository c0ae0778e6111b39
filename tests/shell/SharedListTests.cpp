#include "shell/SharedList.h"

#include <gtest/gtest.h>

namespace {

Json Server(const char* id, int version)
{
    return {{"id", id}, {"version", version}};
}

TEST(SharedList, KeepsWhatEachWindowHasDone)
{
    SharedList list({"id"});
    const Json start = {Server("club", 1), Server("school", 1), Server("league", 1), Server("camp", 1)};
    list.Begin(start);
    // Another window has changed the club, taken away the camp and added a friend's.
    const Json file = {Server("club", 2), Server("school", 1), Server("league", 1), Server("friend", 1)};
    // This one has changed the school, taken away the league and added one of its own.
    Json own = {Server("club", 1), Server("school", 5), Server("camp", 1), Server("own", 1)};
    const Json written = {Server("club", 2), Server("school", 5), Server("own", 1), Server("friend", 1)};
    EXPECT_EQ(list.Merge(own, file), written);
    EXPECT_EQ(list.Merge(own, file), written) << "while it can't be written";
    EXPECT_EQ(list.Merge(own, Json()), own) << "what stood in the file is lost";
    list.Begin(own);
    own.erase(3);
    EXPECT_EQ(list.Merge(own, written), Json({Server("club", 2), Server("school", 5), Server("friend", 1)}))
        << "also the next time";
}

} // namespace
