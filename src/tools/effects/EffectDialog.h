#pragma once

#include "tools/effects/EffectRows.h"
#include "tools/effects/PlayerSelectionScroll.h"
#include "ui/DialogController.h"

class BoardView;

/// What the dialogs of the board's effects share: a list that a person edits as a copy. Only OK brings it to the board.
class EffectDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(EffectRows* rows MEMBER rows CONSTANT)
    Q_PROPERTY(int frameCount READ FrameCount NOTIFY Changed) ///< of an animated board; 0 for others

public:
    using Targets = std::vector<QUuid>;

    EffectRows* const rows = new EffectRows(this);

    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(); }
    bool HasOwnChanges() const override { return rows->All() != m_Before; }

    // ---- What the controls of the list do
    Q_INVOKABLE void AddButtonClicked(); ///< a row comes with its players, or not at all
    Q_INVOKABLE void EditButtonClicked(int row);
    Q_INVOKABLE void DeleteButtonClicked(int row) { rows->Delete(row); }
    Q_INVOKABLE void ColorButtonClicked(int row);
    Q_INVOKABLE void VisibilityToggleClicked(int row);
    /// The other end follows where the range would turn round.
    Q_INVOKABLE void StartFrameSelected(int row, int frame);
    Q_INVOKABLE void EndFrameSelected(int row, int frame); ///< -1: to the end

    static int FrameCount();

protected:
    void Show(std::vector<EffectRows::Row> shownRows);
    /// Hears of nobody where a person takes all away, and nothing where he cancels.
    virtual void ChooseTargets(const Targets& before, std::function<void(Targets)> chosen) = 0;
    virtual EffectRows::Row NewRow(Targets targets) = 0;
    virtual bool Apply(BoardView& board) = 0; ///< whether that changes it
    virtual QString EventName() const = 0;    ///< for the statistics

    static Targets IdsOf(const PlayerSelectionScroll::Players& players);
    /// Of the team that most of them belong to.
    static Color TeamColorOf(const Targets& players);

private:
    void EndDialog();

    std::vector<EffectRows::Row> m_Before; ///< as the board has them
};
