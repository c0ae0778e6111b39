/*
 * Reads movements from text and plays them back as poses. Clips::Add goes through the text line by
 * line, gathers keys, marks and operations in the newest clip, and calls Clip::Finish once for it
 * when the next clip begins or the text ends. Finish works out what playing needs: the slopes at
 * the keys, which feet stand and when, and how far those feet run ahead of or behind a moving
 * body. Clip::At then blends the two keys around a moment, takes out the way the clip itself
 * travels, and moves the feet to suit the velocity. BallAt places the ball at a posed body.
 */
#include "animation3d/body/Clip.h"

#include "animation3d/body/BodyPoser.h"
#include "animation3d/body/Curves.h"

#include <algorithm>
#include <charconv>
#include <optional>

namespace {

// It lies a little above 0.028, the least height that At gives a foot, so that a foot resting at
// that height counts as standing.
constexpr float ON_GROUND = 0.045f; ///< feet no higher than this stand

// The words are views into the text, so they hold only as long as it does. Everything from a # on
// is dropped; a line with nothing else gives no words, and Add skips it.
std::vector<std::string_view> Words(std::string_view line)
{
    std::vector<std::string_view> words;
    line = line.substr(0, line.find('#'));
    constexpr std::string_view BLANKS = " \t\r";
    for (size_t at = line.find_first_not_of(BLANKS); at != std::string_view::npos;) {
        const size_t end = std::min(line.find_first_of(BLANKS, at), line.size());
        words.push_back(line.substr(at, end - at));
        at = line.find_first_not_of(BLANKS, end);
    }
    return words;
}

// The whole word has to be a number: "0.2s" gives nothing, though it begins with one. ReadCalls
// relies on this to tell operations from their numbers.
std::optional<float> Number(std::string_view word)
{
    float number = 0.0f;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    return error == std::errc() && end == word.data() + word.size() ? std::optional(number) : std::nullopt;
}

// Fewer numbers than places are fine: "hip 0 0.9" sets x and y, and z stays as the key before left
// it. No number at all, or too many, is an error. Numbers in front of a bad word have been stored
// by the time it fails.
bool ReadNumbers(std::span<const std::string_view> words, std::initializer_list<float*> places)
{
    if (words.empty() || words.size() > places.size())
        return false;
    auto place = places.begin();
    for (const std::string_view word : words) {
        const std::optional<float> number = Number(word);
        if (!number)
            return false;
        **place++ = *number;
    }
    return true;
}

/// A line that says how a part of the body is held.
bool ReadPart(std::span<const std::string_view> words, BodyPose& pose)
{
    // The first word names the part, so the numbers begin behind it.
    const auto turn = [&](BodyPose::Turn& t) { return ReadNumbers(words.subspan(1), {&t.Pitch, &t.Yaw, &t.Roll}); };
    const std::string_view first = words.front();
    if (first == "hip")
        return ReadNumbers(words.subspan(1), {&pose.Hip.x, &pose.Hip.y, &pose.Hip.z});
    if (first == "pelvis")
        return turn(pose.Pelvis);
    if (first == "trunk")
        return turn(pose.Trunk);
    if (first == "head")
        return turn(pose.Head);

    const bool isRight = first == "right";
    const bool isLeft = first == "left";
    // The name of the part is read from words[1] below, so a side alone must be refused here.
    if ((isRight || isLeft) && words.size() < 2)
        return false;
    const std::string_view part = isRight || isLeft ? words[1] : first;
    const auto numbers = words.subspan(isRight || isLeft ? 2 : 1);
    // With a side the singular counts, without one the plural: "right arm" and "arms" are known,
    // "right arms" and "arm" are not.
    const auto is = [&](std::string_view one, std::string_view both) {
        return part == (isRight || isLeft ? one : both);
    };
    bool isKnown = false;
    // Side 0 is the right one, 1 the left. "left" runs from 1 to 1, "right" from 0 to 0, and the
    // plural through both, which get the same numbers. That works because x is counted outwards on
    // either side.
    for (std::size_t side = isLeft ? 1 : 0; side < (isRight ? 1u : 2u); ++side) {
        BodyPose::Arm& arm = pose.Arms[side];
        BodyPose::Foot& foot = pose.Feet[side];
        if (is("arm", "arms")) {
            // Reach says which numbers count for this arm: 0 the angles, 1 the place of the wrist.
            // Between two such keys At blends it, and the arm goes over from one to the other. A
            // palm line leaves it alone, since twist and bend count in both.
            arm.Reach = 0.0f;
            isKnown = ReadNumbers(numbers, {&arm.Forward, &arm.Out, &arm.Elbow, &arm.In, &arm.Twist, &arm.Bend});
        } else if (is("hand", "hands")) {
            arm.Reach = 1.0f;
            isKnown =
                ReadNumbers(numbers, {&arm.Wrist.x, &arm.Wrist.y, &arm.Wrist.z, &arm.ElbowOut, &arm.ElbowForward});
        } else if (is("palm", "palms")) {
            isKnown = ReadNumbers(numbers, {&arm.Twist, &arm.Bend});
        } else if (is("foot", "feet")) {
            isKnown =
                ReadNumbers(numbers, {&foot.Ball.x, &foot.Ball.y, &foot.Ball.z, &foot.Pitch, &foot.Yaw, &foot.Knee});
        }
        if (!isKnown)
            return false;
    }
    return isKnown;
}

/// Operations, each with up to two numbers.
bool ReadCalls(std::span<const std::string_view> words, float time, std::vector<AnimationController::Call>& calls)
{
    // Counts the numbers since the last operation. It begins at 2, as if an operation were already
    // full, so a number with no operation before it is refused and calls.back() is not reached on
    // an empty list. For "Kick 3 2", 3 becomes Number and 2 becomes Count; one more number would
    // fail.
    size_t numbers = 2;
    for (const std::string_view word : words) {
        const std::optional<float> number = Number(word);
        if (!number) {
            calls.push_back({time, std::string(word)});
            numbers = 0;
        } else if (numbers++ == 0) {
            calls.back().Number = *number;
        } else if (numbers == 2) {
            calls.back().Count = int(*number);
        } else {
            return false;
        }
    }
    return true;
}

// The words are joined by single blanks, so the spacing in the line does not matter. No words give
// an empty name, which matches nothing.
std::optional<Clip::Part> PartNamed(std::span<const std::string_view> words)
{
    constexpr std::pair<std::string_view, Clip::Part> PARTS[] = {
        {"head", Clip::Part::Head},          {"chest", Clip::Part::Chest},
        {"hands", Clip::Part::Hands},        {"right foot", Clip::Part::RightFoot},
        {"left foot", Clip::Part::LeftFoot}, {"right hand", Clip::Part::RightHand},
        {"left hand", Clip::Part::LeftHand}};
    std::string name;
    for (const std::string_view word : words)
        name.append(name.empty() ? "" : " ").append(word);
    for (const auto& [known, part] : PARTS)
        if (name == known)
            return part;
    return std::nullopt;
}

// Parts without a side, such as the head or both hands, stay as they are.
Clip::Part OnOtherSide(Clip::Part part)
{
    using enum Clip::Part;
    constexpr std::pair<Clip::Part, Clip::Part> PAIRS[] = {{RightFoot, LeftFoot}, {RightHand, LeftHand}};
    for (const auto& [right, left] : PAIRS) {
        if (part == right)
            return left;
        if (part == left)
            return right;
    }
    return part;
}

} // namespace

// Stops at the first line it cannot use and names it; an empty answer means that the text was read
// to its end. Line numbers count blank lines and remarks, too. A clip can refer only to clips
// added before it, in this text or an earlier one.
std::string Clips::Add(std::string_view text)
{
    // It points into m_Clips, whose elements may move when it grows. That is why the old clip is
    // finished before emplace_back, and the pointer is set anew right after.
    Clip* clip = nullptr;
    const auto finish = [&] {
        if (clip)
            clip->Finish();
    };
    for (int number = 1; !text.empty(); ++number) {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::vector<std::string_view> line = Words(text.substr(0, end));
        // The last line may have no line break, so no more is taken away than there is.
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.empty())
            continue;
        const auto wrong = [&](std::string_view what) {
            return "line " + std::to_string(number) + ": " + std::string(what) + " \"" + std::string(line.front()) +
                   "\"";
        };
        if (line[0] == "clip" && line.size() == 2) {
            finish();
            clip = &m_Clips.emplace_back();
            clip->Name = line[1];
        } else if (!clip) {
            return wrong("no clip has begun before");
        } else if (line[0] == "like" && (line.size() == 2 || line.size() == 4)) {
            const Clip* const other = Find(line[1]);
            // The other clip is finished already, so its Length and Free are set and its keys are
            // mirrored if it is a mirrored one.
            if (!other || other == clip)
                return wrong("there is no such clip before");
            const float until = line.size() == 4 ? Number(line[3]).value_or(0.0f) : other->Length;
            // The copy below replaces what the clip has so far. Only its name and what "meets",
            // "mirrored" and "travels" said are brought back, so keys and operations belong after
            // "like".
            const Clip own = *clip;
            *clip = *other;
            clip->Name = own.Name;
            // Free at the very end is what Finish sets when none was written. It is cleared so
            // that Finish can set it to the end of the new clip, which may be shorter or longer.
            if (other->Free == other->Length)
                clip->Free = -1.0f;
            // Finish has mirrored these keys and will do so again, as the copy is mirrored as
            // well. Turning them back keeps them on the same side as the keys still to be read;
            // Meets below is turned back for the same reason.
            if (clip->m_IsMirrored)
                for (Clip::Key& key : clip->m_Keys)
                    key.Pose = key.Pose.Mirrored(); // as it was written
            clip->Meets = own.Meets != Clip::Part::None ? own.Meets
                          : clip->m_IsMirrored          ? OnOtherSide(other->Meets)
                                                        : other->Meets;
            clip->m_IsMirrored |= own.m_IsMirrored;
            clip->m_Travels |= own.m_Travels;
            // The small margin keeps a key that stands at the limit itself despite rounding. With
            // "until 0.2", keys at 0 and 0.2 stay and one at 0.3 goes; a contact at 0.27 is then
            // reset to -1.
            std::erase_if(clip->m_Keys, [&](const Clip::Key& key) { return key.Time > until + 1e-4f; });
            std::erase_if(clip->Calls, [&](const auto& call) { return call.Time > until + 1e-4f; });
            for (float* const mark : {&clip->Contact, &clip->Release, &clip->Free, &clip->Jumps})
                if (*mark > until + 1e-4f)
                    *mark = -1.0f;
        } else if (line[0] == "then" && line.size() == 2) {
            const Clip* const other = Find(line[1]);
            if (!other || other == clip || clip->m_Keys.empty())
                return wrong("there is nothing to follow on:");
            // A copy, because the loop appends to the very list it comes from. Times and places
            // are counted from this one key throughout.
            const Clip::Key last = clip->m_Keys.back();
            for (Clip::Key key : other->m_Keys) {
                key.Time += last.Time;
                // Only the way over the ground is added. Height stays that of the other clip,
                // since it is measured from the ground. Marks and operations of the other clip are
                // not taken over.
                key.Pose.Hip += Vector3{last.Pose.Hip.x, 0, last.Pose.Hip.z};
                for (size_t side : {0u, 1u}) {
                    // Feet and wrists count x outwards, so to the left for side 1. If the hips
                    // ended 0.2 to the right, a right foot at 0.1 goes to 0.3 and a left foot at
                    // 0.1 to -0.1: both have moved 0.2 to the right.
                    const Vector3 along{side ? -last.Pose.Hip.x : last.Pose.Hip.x, 0, last.Pose.Hip.z};
                    key.Pose.Feet[side].Ball += along;
                    key.Pose.Arms[side].Wrist += along;
                }
                clip->m_Keys.push_back(key);
            }
        } else if (line[0] == "call" && line.size() >= 3 && Number(line[1])) {
            if (!ReadCalls(std::span(line).subspan(2), *Number(line[1]), clip->Calls))
                return wrong("not understood:");
        } else if (line[0] == "travels") {
            clip->m_Travels = true;
        } else if (line[0] == "mirrored") {
            clip->m_IsMirrored = true;
        } else if (line[0] == "meets") {
            const std::optional<Clip::Part> part = PartNamed(std::span(line).subspan(1));
            if (!part)
                return wrong("this does not meet balls after");
            clip->Meets = *part;
        } else if (const std::optional<float> time = Number(line[0])) {
            // Times have to rise strictly, because slopes and blending divide by the time between
            // keys.
            if (!clip->m_Keys.empty() && *time <= clip->m_Keys.back().Time)
                return wrong("keys have to follow one another:");
            // The new key starts as a copy of the one before, so the lines that follow need to say
            // only what changes.
            clip->m_Keys.push_back({*time, clip->m_Keys.empty() ? BodyPose() : clip->m_Keys.back().Pose, {}});
            std::vector<std::string_view> words(line.begin() + 1, line.end());
            // Marks are taken out of the words first; ReadCalls would take them for operations.
            for (auto [name, mark] : {std::pair("contact", &clip->Contact),
                                      {"release", &clip->Release},
                                      {"free", &clip->Free},
                                      {"jumps", &clip->Jumps}})
                if (std::erase(words, name))
                    *mark = *time;
            if (!ReadCalls(words, *time, clip->Calls))
                return wrong("a number without an operation at");
        } else if (clip->m_Keys.empty() || !ReadPart(line, clip->m_Keys.back().Pose)) {
            return wrong("not understood:");
        }
    }
    finish();
    return {};
}

// If a name occurs twice, the first clip is found. The pointer may become invalid when a later Add
// makes the list grow.
const Clip* Clips::Find(std::string_view name) const
{
    const auto found = std::ranges::find(m_Clips, name, &Clip::Name);
    return found == m_Clips.end() ? nullptr : &*found;
}

/// Once all keys are there.
void Clip::Finish()
{
    // At and Way read the first key without asking, so there has to be one.
    if (m_Keys.empty())
        m_Keys.push_back({0.0f, {}, {}});
    Length = m_Keys.back().Time;
    if (Free < 0.0f)
        Free = Length;
    const std::size_t count = m_Keys.size();
    if (m_IsMirrored) {
        for (Key& key : m_Keys)
            key.Pose = key.Pose.Mirrored();
        Meets = OnOtherSide(Meets);
    }

    // What does not count in a key is what it will be, or was.
    for (std::size_t side : {0u, 1u})
        for (const float reach : {0.0f, 1.0f}) {
            // Looks outwards from key i, the later key first, so that one wins when two are
            // equally near. For i - away below zero the unsigned number wraps round to a huge one
            // and fails other < count. Nothing is found if no other key holds the arm in this way.
            const auto nearest = [&](std::size_t i) -> const BodyPose::Arm* {
                for (std::size_t away = 1; away < count; ++away)
                    for (const std::size_t other : {i + away, i - away})
                        if (other < count && m_Keys[other].Pose.Arms[side].Reach == reach)
                            return &m_Keys[other].Pose.Arms[side];
                return nullptr;
            };
            for (std::size_t i = 0; i < count; ++i) {
                BodyPose::Arm& arm = m_Keys[i].Pose.Arms[side];
                const BodyPose::Arm* const from = arm.Reach != reach ? nearest(i) : nullptr;
                if (!from)
                    continue;
                // At blends the angles and the wrist's place whatever Reach says, so numbers left
                // over from earlier keys would pull the arm astray while it goes over. With keys
                // arm, hand, arm, the outer two get the wrist of the middle one, and that one gets
                // the angles of the last. Numbers that count in a key are put back, so filled keys
                // remain good sources for others.
                const BodyPose::Arm was = arm;
                arm = *from;
                arm.Reach = was.Reach;
                arm.Twist = was.Twist;
                arm.Bend = was.Bend;
                if (reach == 1.0f) { // the place was missing, not how he holds it freely
                    arm.Forward = was.Forward;
                    arm.Out = was.Out;
                    arm.Elbow = was.Elbow;
                    arm.In = was.In;
                } else {
                    arm.Wrist = was.Wrist;
                    arm.ElbowOut = was.ElbowOut;
                    arm.ElbowForward = was.ElbowForward;
                }
            }
        }

    // The slope at a key is that of the line between its neighbours; at both ends it is 0, so the
    // movement starts and ends at rest.
    for (std::size_t i = 0; i < count; ++i) {
        const Key& before = m_Keys[i > 0 ? i - 1 : 0];
        const Key& after = m_Keys[std::min(i + 1, count - 1)];
        const bool isInside = i > 0 && i + 1 < count;
        for (int n = 0; n < BodyPose::NUMBERS; ++n)
            m_Keys[i].Slopes.Numbers()[n] =
                isInside ? (after.Pose.Numbers()[n] - before.Pose.Numbers()[n]) / (after.Time - before.Time) : 0.0f;
        if (isInside) { // whoever lands has landed
            const Vector3 hip = m_Keys[i].Pose.Hip;
            const float in = (hip.y - before.Pose.Hip.y) / (m_Keys[i].Time - before.Time);
            const float out = (after.Pose.Hip.y - hip.y) / (after.Time - m_Keys[i].Time);
            // Keeps the hips from swinging past the height of a key. Heights 0.5, 0.9 and 0.91 at
            // 0, 0.1 and 0.2 s give a slope of 2.05, but the rise after the middle key is only 0.1
            // per second, so the slope is cut to 0.3. Where the height turns or stays level, it
            // becomes 0.
            const float most = in * out > 0.0f ? 3.0f * std::min(std::abs(in), std::abs(out)) : 0.0f;
            m_Keys[i].Slopes.Hip.y = std::clamp(m_Keys[i].Slopes.Hip.y, -most, most);
        }
    }

    // The legs are free only if the clip does not travel, no single foot meets the ball and
    // neither foot is raised to 0.13 or more in a key.
    m_LeavesLegsFree =
        !m_Travels && Meets != Part::RightFoot && Meets != Part::LeftFoot &&
        std::ranges::all_of(m_Keys, [](const Key& key) {
            return std::ranges::all_of(key.Pose.Feet, [](const auto& foot) { return foot.Ball.y < 0.13f; });
        });
    for (std::size_t side : {0u, 1u}) {
        // A foot stands from one key to the next if it is low in both. A low key between two high
        // ones is no standing, except that the last key needs only itself to be low.
        const auto isLow = [&](std::size_t i) { return m_Keys[i].Pose.Feet[side].Ball.y < ON_GROUND; };
        const auto stands = [&](std::size_t i) { return i + 1 < count && isLow(i) && isLow(i + 1); }; ///< from key i on
        m_Shifts[side].clear();
        for (std::size_t i = 0; i < count; ++i) {
            BodyPose::Foot& foot = m_Keys[i].Pose.Feet[side];
            foot.Stands = stands(i) || (i + 1 == count && isLow(i)) ? 1.0f : 0.0f;
            // Without a slope at either end, a foot with the same place in both keys does not
            // slide between them.
            if (stands(i) || (i > 0 && stands(i - 1)))
                m_Keys[i].Slopes.Feet[side].Ball = {};
        }
        // A foot on the ground is where he will be, or was, at one moment: when he meets the ball, or halfway.
        std::vector<Vector2>& shifts = m_Shifts[side];
        for (std::size_t i = 0; i < count; ++i) {
            if (!stands(i)) {
                // A foot in the air that may be meeting the ball has to be just where its key says
                // at that moment, whatever the velocity.
                if (i + 1 < count && Contact >= m_Keys[i].Time && Contact < m_Keys[i + 1].Time)
                    shifts.push_back({Contact, 0.0f});
                continue;
            }
            const float from = m_Keys[i].Time;
            while (stands(i))
                ++i;
            const float to = m_Keys[i].Time;
            // While he moves on, a standing foot has to fall back in his frame at the same speed.
            // Standing from 0.2 to 0.6 without contact, it is right at 0.4: the shift runs from
            // 0.2 down to -0.2 seconds. At 0.3 and 5 m/s the foot is 0.5 m ahead of its pose.
            const float still = Contact >= from && Contact <= to ? Contact : (from + to) / 2.0f;
            shifts.push_back({from, still - from});
            shifts.push_back({to, still - to});
            // The loop adds one again and so looks at the key where the standing ended; the
            // contact may lie in the stretch behind it.
            --i;
        }
        std::ranges::stable_sort(shifts, {}, &Vector2::x);
    }
}

// The later key of the stretch that holds this time, never 0, so i - 1 is valid. It needs two
// keys, which the callers check. Exactly at a key the stretch after it is taken; before the first
// and after the last key it is the outermost one.
std::size_t Clip::KeyAfter(float time) const
{
    std::size_t i = 1;
    while (i + 1 < m_Keys.size() && time >= m_Keys[i].Time)
        ++i;
    return i;
}

// Seconds of his way by which the foot is ahead, or behind if negative. Between two entries it is
// blended, outside them the nearest holds, and without entries the velocity does not move the
// foot. The limit of 0.3 keeps a fast runner's feet within bounds.
float Clip::Shift(std::size_t foot, float time) const
{
    const std::vector<Vector2>& shifts = m_Shifts[foot];
    if (shifts.empty())
        return 0.0f;
    const auto after = std::ranges::upper_bound(shifts, time, {}, &Vector2::x);
    float shift = after == shifts.begin() ? after->y : std::prev(after)->y;
    if (after != shifts.begin() && after != shifts.end()) {
        const Vector2 before = *std::prev(after);
        shift = Curves::Mix(before.y, after->y, (time - before.x) / std::max(1e-4f, after->x - before.x));
    }
    return std::clamp(shift, -0.3f, 0.3f);
}

// Uses the same keys, slopes and clamped time as At. The two have to stay alike, since At
// subtracts this way from the hips. After the end the whole way remains.
Vector2 Clip::Way(float time) const
{
    if (!m_Travels || m_Keys.size() < 2)
        return {};
    const std::size_t i = KeyAfter(time);
    const Key& a = m_Keys[i - 1];
    const Key& b = m_Keys[i];
    const float length = b.Time - a.Time;
    const float t = std::clamp((time - a.Time) / length, 0.0f, 1.0f);
    const Vector3 start = m_Keys.front().Pose.Hip;
    return {Curves::Hermite(a.Pose.Hip.x, b.Pose.Hip.x, a.Slopes.Hip.x, b.Slopes.Hip.x, length, t) - start.x,
            Curves::Hermite(a.Pose.Hip.z, b.Pose.Hip.z, a.Slopes.Hip.z, b.Slopes.Hip.z, length, t) - start.z};
}

BodyPose Clip::At(float time, Vector2 velocity) const
{
    BodyPose pose = m_Keys.front().Pose;
    if (m_Keys.size() > 1) {
        const std::size_t i = KeyAfter(time);
        const Key& a = m_Keys[i - 1];
        const Key& b = m_Keys[i];
        const float length = b.Time - a.Time;
        const float t = std::clamp((time - a.Time) / length, 0.0f, 1.0f);
        const float t2 = t * t;
        const float t3 = t2 * t;
        // Weights of a cubic through both keys with the given slopes. The slopes are per second,
        // hence the factor length. Halfway, toB is 0.5 and the slopes count with 0.125 and -0.125
        // times the length.
        const float toB = 3 * t2 - 2 * t3;
        const float slopeA = (t3 - 2 * t2 + t) * length;
        const float slopeB = (t3 - t2) * length;
        for (int n = 0; n < BodyPose::NUMBERS; ++n)
            pose.Numbers()[n] = a.Pose.Numbers()[n] + (b.Pose.Numbers()[n] - a.Pose.Numbers()[n]) * toB +
                                a.Slopes.Numbers()[n] * slopeA + b.Slopes.Numbers()[n] * slopeB;
        for (std::size_t side : {0u, 1u}) {
            // The curve can swing past its keys, so Reach and the height of the feet are brought
            // back into their range. Stands is not blended: it holds for a whole stretch, and b's
            // counts only once the end is reached.
            pose.Arms[side].Reach = std::clamp(pose.Arms[side].Reach, 0.0f, 1.0f);
            pose.Feet[side].Stands = (t < 1.0f ? a : b).Pose.Feet[side].Stands;
            pose.Feet[side].Ball.y = std::max(pose.Feet[side].Ball.y, 0.028f);
        }
    }
    const Vector2 way = Way(time);
    pose.Hip.x -= way.x;
    pose.Hip.z -= way.y;
    for (std::size_t side : {0u, 1u}) {
        const float out = side ? -1.0f : 1.0f;
        // Feet and wrists are places in the same frame as the hips, so the clip's own way comes
        // off them, too. Only the feet get the share of the velocity; x changes its sign on the
        // left, where it counts outwards.
        const Vector2 shift = velocity * Shift(side, time) - way;
        pose.Feet[side].Ball.x += out * shift.x;
        pose.Feet[side].Ball.z += shift.y;
        pose.Arms[side].Wrist.x -= out * way.x;
        pose.Arms[side].Wrist.z -= way.y;
    }
    return pose;
}

// Reads the joints as the body was last posed. Distances on the body grow with its size, the
// radius of the ball does not.
Vector3 Clip::BallAt(const BodyPoser& body, Part part)
{
    constexpr float RADIUS = 0.11f;
    const float size = body.Size();
    // The left bone has to follow the right one directly in BodyBone. The palm lies beyond the
    // wrist, in the direction of the forearm.
    const auto palm = [&](int side) {
        const auto hand = BodyBone(int(BodyBone::RightHand) + side);
        const auto forearm = BodyBone(int(BodyBone::RightForearm) + side);
        return body.Place(hand) + (body.Place(hand) - body.Place(forearm)).Normalized() * (0.08f * size);
    };
    const auto before = [&](BodyBone foot) {
        const Vector3 place = body.Place(foot);
        // The ball touches the foot in front and never sinks into the ground: toes at 0.03 would
        // give 0.07, so 0.11 is taken, while toes at 0.2 give 0.24.
        return Vector3{place.x, std::max(RADIUS, place.y + 0.04f), place.z + 0.05f * size + RADIUS};
    };
    switch (part) {
    case Part::RightFoot:
        return before(BodyBone::RightToes);
    case Part::LeftFoot:
        return before(BodyBone::LeftToes);
    case Part::Head: {
        const Vector3 neck = body.Place(BodyBone::Neck);
        const Vector3 head = body.Place(BodyBone::Head);
        return head + (head - neck).Normalized() * (0.14f * size) + Vector3{0, 0, 0.1f * size + RADIUS};
    }
    case Part::Chest:
        return body.Place(BodyBone::Chest) + Vector3{0, 0.1f * size, 0.13f * size + RADIUS};
    case Part::RightHand:
        return palm(0) + Vector3{0, 0, RADIUS * 0.7f};
    case Part::LeftHand:
        return palm(1) + Vector3{0, 0, RADIUS * 0.7f};
    case Part::Hands:
        // Held between both palms, so there is no distance to the front as with one hand.
        return (palm(0) + palm(1)) * 0.5f;
    case Part::None:
        break;
    }
    return {};
}

// The body stays in this pose afterwards. No velocity is given, so the feet are where the keys put
// them, and in a clip that travels the place is counted from where Way has carried him.
Vector3 Clip::BallAt(float time, BodyPoser& body) const
{
    body.Take(At(time));
    return BallAt(body, Meets);
}
