#pragma once

#include "engine/Json.h"

#include <QPointer>
#include <QQuickItem>

#include <algorithm>
#include <functional>
#include <vector>

/// Goes round the dialog or pop-up on top by the Tab key, once each way, and compares where that led with all that a
/// pointer can use there. At the end of a field, an arrow key may lead to what stands beside it.
class TabRound
{
public:
    using Press = std::function<void(const QString& key)>;

    TabRound(const QQuickWindow& window, const Press& press);

    /// Names: `reached` in their order, and `leftOut`.
    Json Result() const;

private:
    using Items = std::vector<QPointer<QQuickItem>>;

    void GoRound(const QQuickWindow& window, const Press& press, bool forward);
    bool IsReached(const QQuickItem* item) const { return std::ranges::find(m_Reached, item) != m_Reached.end(); }
    bool IsServed(const QQuickItem& area) const;
    void Collect(QQuickItem& item, const QQuickItem* list, bool isChosen, Json& leftOut) const;

    Items m_Reached;
    QPointer<QQuickItem> m_Scope;
};
