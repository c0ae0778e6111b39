#include "shell/localisation/QuendaManager.h"

#include <QQmlComponent>
#include <QQmlEngine>

#include <gtest/gtest.h>
#include <memory>

namespace {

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
