#pragma once

#include "board/AnimationAction.h"
#include "engine/Component.h"
#include "engine/ModelFormat.h"

#include <vector>

class ObjectView;

class Frame;

/// Gives a player in the 3D view the pose that was chosen for him or, on an animated board, the actions around the key
/// frame that is shown, and keeps the choice in the board. What changes it there marks the project as edited.
class PoseController : public Component
{
public:
    using ACTION_TYPE = AnimationAction::ACTION_TYPE;

    void SetPose(int poseIndex); ///< 0: he stands as he likes
    /// The same, by hand.
    void ChoosePose(int poseIndex);
    void SetMirrored(bool isMirrored); ///< left and right change sides, also in an action
    int GetCurrentStaticPose() const { return m_Pose; }
    bool GetMirroredState() const;
    /// Those that suit him, 0 first: a goalkeeper has others, and in basketball, too.
    std::vector<int> PossiblePoses() const;

    /// To choose from, and what he does as it is.
    struct Choice
    {
        std::vector<ACTION_TYPE> Possible; ///< none: there is nothing to choose
        ACTION_TYPE Current = ACTION_TYPE::UNSET;
    };
    Choice Actions() const; ///< with NO_ACTION, unless he would do one of them by himself
    Choice Blocks() const;  ///< of a goalkeeper whom a ball reaches with the key frame
    void ChooseAction(ACTION_TYPE action);

    /// A pose of the moment. His box to tap on and his eyes go along.
    void Show(const ModelFormat::Pose& pose);

private:
    std::shared_ptr<ObjectView> StillView() const; ///< none on an animated board and in previews
    Frame* Segment(int after = 0) const;           ///< of the key frame that is shown; none on other boards
    void Show();

    int m_Pose = 0;
    bool m_IsMirrored = false;
};
