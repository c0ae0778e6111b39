#pragma once

#include <QObject>
#include <QStringList>
#include <QVariant>
#include <QtQml/qqmlregistration.h>

#include <functional>
#include <vector>

/// A list to choose from, each row a text that stands for a value, and the text that shows while the list is closed.
/// Belongs to its controller; ComboBoxField.qml draws it.
class TextComboBox : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(QStringList items MEMBER itemTexts NOTIFY Changed)
    Q_PROPERTY(QString text READ Text NOTIFY Changed)
    Q_PROPERTY(int selectedItem READ SelectedItem NOTIFY Changed) ///< -1: the text is none of the list's

public:
    using TextComboBoxCallback = std::function<void(const QVariant& itemValue, const QString& itemText)>;

    using QObject::QObject;

    TextComboBoxCallback textCallback; ///< a person has chosen

    void AddObjectToComboBox(const QVariant& value, const QString& text)
    {
        itemTexts.append(text);
        itemValues.push_back(value);
        Q_EMIT Changed();
    }
    void ClearComboBox()
    {
        itemTexts.clear();
        itemValues.clear();
        Q_EMIT Changed();
    }
    int Count() const { return static_cast<int>(itemTexts.size()); }
    int GetSelectedItem(const QString& text) const { return static_cast<int>(itemTexts.indexOf(text)); }
    /// None when no row has that text.
    QVariant GetSelectedItemValue(const QString& text) const
    {
        const int item = GetSelectedItem(text);
        return item < 0 ? QVariant() : itemValues[item];
    }

    const QString& Text() const { return m_Text; }
    int SelectedItem() const { return GetSelectedItem(m_Text); }
    void SetText(const QString& text)
    {
        m_Text = text;
        Q_EMIT Changed();
    }

    Q_INVOKABLE void ComboItemClicked(int item)
    {
        SetText(itemTexts.at(item));
        if (const TextComboBoxCallback callback = textCallback) // may fill the list anew
            callback(itemValues[item], m_Text);
    }

Q_SIGNALS:
    void Changed();

private:
    QStringList itemTexts;
    std::vector<QVariant> itemValues;
    QString m_Text;
};
