/*
 * Declares the trail editor, which adds a duration for each row to what EffectDialog offers and
 * gives QML the limits for it in seconds.
 */
#pragma once

#include "tools/effects/EffectDialog.h"

class Trails;

/// The trails that players and balls draw behind them while the board is played.
class TrailDialog : public EffectDialog
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(qreal minDuration READ MinDuration CONSTANT) ///< in seconds
    Q_PROPERTY(qreal maxDuration READ MaxDuration CONSTANT)

public:
    void StartDialog(const Trails& trails);
    // Takes seconds, though the rows hold a fraction of MAX_DURATION.
    Q_INVOKABLE void DurationChanged(int row, qreal seconds);

    static qreal MinDuration() { return TrailView::MIN_DURATION; }
    static qreal MaxDuration() { return TrailView::MAX_DURATION; }

protected:
    // The targets chosen before are not used; the answer is one player or the marker id for all
    // balls.
    void ChooseTargets(const Targets& before, std::function<void(Targets)> chosen) override;
    EffectRows::Row NewRow(Targets targets) override;
    bool Apply(BoardView& board) override;
    QString EventName() const override { return QStringLiteral("TrailDialog"); }
};

namespace DialogController {
inline void OpenTrailDialog(const Trails& trails)
{
    Open<TrailDialog>(trails);
}
} // namespace DialogController
