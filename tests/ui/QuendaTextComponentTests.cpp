#include "shell/localisation/QuendaManager.h"
#include "ui/QuendaTextComponent.h"

#include <gtest/gtest.h>

namespace {

TEST(QuendaTextComponent, StandsOnTheRightInArabicUnlessItIsCentred)
{
    QuendaManager::Initialize(0);
    QuendaTextComponent left, centred;
    left.propertyToCall = centred.propertyToCall = "SAVE_LABEL";
    left.originalAnchor = Qt::AlignLeft | Qt::AlignTop;
    centred.originalAnchor = Qt::AlignHCenter | Qt::AlignTop;
    const auto anchors = [&] { return std::pair(left.GetShownAlignment(), centred.GetShownAlignment()); };
    const auto inEnglish = std::pair(left.originalAnchor, centred.originalAnchor);
    left.SetString();
    centred.SetString();
    EXPECT_EQ(anchors(), inEnglish);
    QuendaManager::SetLanguage(3);
    EXPECT_EQ(left.GetText(), "حفظ");
    EXPECT_EQ(anchors(), std::pair(Qt::Alignment(Qt::AlignRight | Qt::AlignTop), centred.originalAnchor));
    QuendaManager::SetLanguage(0);
    EXPECT_EQ(anchors(), inEnglish);
}

TEST(QuendaTextComponent, ReversesOnlyArabicLetters)
{
    EXPECT_EQ(QuendaTextComponent::Reverse("ab حفظ 1\nلا"), "ab ظفح 1\nال");
}

} // namespace
