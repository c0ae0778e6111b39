#pragma once

#include "engine/Clock.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

#include <algorithm>
#include <cmath>
#include <functional>

/// Pages side by side, one of them on show. A swipe turns to the next one, arrows go round. Belongs to its controller;
/// Pager.qml draws it.
class ScrollSnap : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(int currentPage MEMBER currentPage NOTIFY Changed) ///< -1: there are none
    Q_PROPERTY(QString indicator READ Indicator NOTIFY Changed)   ///< "2/5"

public:
    using OnPageChange = std::function<void(int pageIndex)>;

    explicit ScrollSnap(QObject* parent = nullptr) : QObject(parent) {}

    OnPageChange pageChangeCallback; ///< a page was turned to; one that is set at once is not told of
    int startingPage = 0;

    /// With the number of pages, whenever that may have changed: on to the first one to show …
    void Refresh(int pages)
    {
        pageCount = pages;
        SetPage(startingPage);
    }
    /// … or from where one is to another.
    void RefreshAndLerpTo(int pages, int pageIndex)
    {
        pageCount = pages;
        SetPage(currentPage);
        LerpToPage(pageIndex);
    }
    void SetPage(int pageIndex) { Show(std::min(std::max(pageIndex, 0), pageCount - 1), false); }
    Q_INVOKABLE void LerpToPage(int pageIndex)
    {
        if (pageIndex < 0 || pageIndex >= pageCount)
            return;
        Show(pageIndex, true);
        if (const OnPageChange callback = pageChangeCallback) // may replace itself
            callback(pageIndex);
    }
    Q_INVOKABLE void OnLeftArrowClicked() { LerpToPage(currentPage > 0 ? currentPage - 1 : pageCount - 1); }
    Q_INVOKABLE void OnRightArrowClicked() { LerpToPage(currentPage < pageCount - 1 ? currentPage + 1 : 0); }

    /// A finger takes hold of the pages …
    Q_INVOKABLE void OnBeginDrag()
    {
        dragStart = Clock::RealTime();
        dragPage = currentPage;
    }
    /// … and lets go, so far on the way to the next one. Whoever is slow gets the nearest, to which the look glides.
    Q_INVOKABLE void OnEndDrag(qreal way)
    {
        constexpr double fastSwipeTimeThreshold = 0.3; // seconds
        constexpr qreal fastSwipeDistanceThreshold = 10.0;
        if (Clock::RealTime() - dragStart < fastSwipeTimeThreshold && std::fabs(way) > fastSwipeDistanceThreshold)
            LerpToPage(dragPage + (way > 0 ? 1 : -1));
    }

    int CurrentPage() const { return currentPage; }
    QString Indicator() const { return QStringLiteral("%1/%2").arg(currentPage + 1).arg(pageCount); }

Q_SIGNALS:
    void Changed();
    void shown(int pageIndex, bool glides);

private:
    void Show(int pageIndex, bool glides)
    {
        currentPage = pageIndex;
        Q_EMIT Changed();
        Q_EMIT shown(pageIndex, glides);
    }

    int pageCount = 0;
    int currentPage = -1;
    int dragPage = -1; ///< on show when the drag began
    double dragStart = 0.0;
};
