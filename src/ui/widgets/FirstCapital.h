#pragma once

#include <QQuickItem>

/// Makes the first letter of a field a capital, as it is typed and not afterwards: so undoing takes back what a person
/// wrote and nothing else.
class FirstCapital : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QQuickItem* field READ Field WRITE SetField REQUIRED)

public:
    QQuickItem* Field() const { return m_Field; }
    void SetField(QQuickItem* field);

    bool eventFilter(QObject* field, QEvent* event) override;

private:
    QQuickItem* m_Field = nullptr;
};
