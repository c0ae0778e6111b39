#include <QKeyEvent>
#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>

#include <gtest/gtest.h>

namespace {

TEST(NumberFields, TakeTheDigitsOfAllKeyboards)
{
    QQmlEngine engine;
    engine.addImportPath("qrc:/");
    QQmlComponent look(&engine);
    look.setData(R"(
        import Veldrin
        NumberField {
            property string told
            focus: true
            onTextEdited: told = text
        })",
                 QUrl());
    QQuickWindow window;
    const std::unique_ptr<QQuickItem> field(qobject_cast<QQuickItem*>(look.create()));
    ASSERT_TRUE(field) << look.errorString().toStdString();
    field->setParentItem(window.contentItem());
    for (const QString text : {"1080", "١٠٨٠", "۱۰۸۰", "1٠a۸0"}) {
        field->setProperty("text", QString());
        for (const QChar letter : text) {
            QKeyEvent press(QEvent::KeyPress, Qt::Key_unknown, Qt::NoModifier, letter);
            QCoreApplication::sendEvent(field.get(), &press);
        }
        EXPECT_EQ(field->property("text").toString(), "1080") << text.toStdString();
        EXPECT_EQ(field->property("told").toString(), "1080") << text.toStdString();
    }
}

} // namespace
