#include "shell/localisation/QuendaManager.h"
#include "ui/QuendaTextComponent.h"

#include <QQmlComponent>
#include <QQmlEngine>

#include <gtest/gtest.h>
#include <memory>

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

TEST(QuendaLabel, FollowsTheLanguage)
{
    QuendaManager::Initialize(0);
    QQmlEngine engine;
    engine.addImportPath("qrc:/");
    QQmlComponent look(&engine);
    look.setData(R"(
        import QtQuick
        import Veldrin
        Item {
            LayoutMirroring.enabled: QuendaText.isRightToLeft // as all screens do
            LayoutMirroring.childrenInherit: true
            property alias label: label
            property alias bound: bound
            QuendaLabel { id: label; group: "Activities"; key: "SAVING"; append: "..."; prepend: "1 " }
            Text { id: bound; text: QuendaText.OK_LABEL + "/" + QuendaText.Confirmation.UPLOAD_LABEL }
        })",
                 QUrl());
    const std::unique_ptr<QObject> item(look.create());
    ASSERT_TRUE(item) << look.errorString().toStdString();
    QObject* label = item->property("label").value<QObject*>();
    QObject* bound = item->property("bound").value<QObject*>();
    EXPECT_EQ(label->property("text"), "1 Saving...");
    EXPECT_EQ(label->property("effectiveHorizontalAlignment").toInt(), Qt::AlignLeft);
    EXPECT_EQ(bound->property("text"), "OK/Upload");
    QuendaManager::SetLanguage("Español");
    EXPECT_EQ(label->property("text"), "1 Guardando...");
    EXPECT_EQ(bound->property("text"), "Aceptar/Subir");
    QuendaManager::SetLanguage("العربية");
    EXPECT_EQ(label->property("effectiveHorizontalAlignment").toInt(), Qt::AlignRight);
    label->setProperty("key", "NONE");
    EXPECT_EQ(label->property("text"), "1 ...");
}

} // namespace
