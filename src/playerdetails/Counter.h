#pragma once

#include "ui/widgets/DualButton.h"

/// A number that goes up with each press, and down with a small button beside it, never below 0. A person's change is
/// reported, a change from code never. Belongs to its controller; BadgeCounter.qml draws it.
class Counter : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(int currentCount READ CurrentCount NOTIFY Changed)
    Q_PROPERTY(DualButton* addButton MEMBER addButton CONSTANT)
    Q_PROPERTY(DualButton* removeButton MEMBER removeButton CONSTANT)

public:
    using CounterChanged = std::function<void(int count)>;

    explicit Counter(QObject* parent = nullptr);

    CounterChanged counterCallback;
    DualButton* const addButton = new DualButton(this);
    DualButton* const removeButton = new DualButton(this);

    int CurrentCount() const { return currentCount; }
    void SetCounter(int count);

Q_SIGNALS:
    void Changed();

private:
    void Add(int step);

    int currentCount = 0;
};
