#pragma once

#include "engine/Event.h"
#include "engine/SceneObject.h"

#include <QObject>
#include <QtQml/qqmlregistration.h>

#include <functional>
#include <vector>

class DefaultDialogController;

/// The busy sign over the board. ActivityCount shows and hides it, and nobody else.
class ActivityIndicator : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(bool isShowing MEMBER isShowing NOTIFY Changed)
    Q_PROPERTY(bool largeMode MEMBER m_LargeMode NOTIFY Changed)
    Q_PROPERTY(QString text MEMBER text NOTIFY Changed)
    Q_PROPERTY(bool canCancel READ CanCancel NOTIFY Changed)
    Q_PROPERTY(bool givesWay READ GivesWay NOTIFY Changed) ///< to a dialog that has opened since

public:
    static ActivityIndicator* Instance(); ///< made with the first call

    /// Showing again changes nothing, not even the label.
    static void Show(bool show, const QString& label = {}, bool ignore3DGestures = false, bool largeMode = false);
    static void UpdateText(const QString& label);
    /// The sign has a button for it, as long as there are any; Escape does the same. Such work goes on for long, so
    /// dialogs that open meanwhile come before the sign.
    struct Cancelling
    {
        std::function<void()> cancel;
        bool losesWork = true; ///< closing the window asks first
    };
    static int OfferCancel(Cancelling offer); ///< returns its number
    static void WithdrawCancel(int number);
    Q_INVOKABLE static bool Cancel(); ///< what began last; false when nothing is on offer
    bool CanCancel() const { return !m_Offers.empty(); }
    bool WouldLoseWork() const;
    bool GivesWay() const; ///< to questions, always
    static bool IsShown() { return Instance()->isShowing; }
    static QString Text() { return Instance()->text; }

    inline static Event<bool> PausesGestures; ///< in the 3D view; false: they go on

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;

private:
    bool isShowing = false;
    bool m_LargeMode = false;
    QString text;
    struct Offer : Cancelling
    {
        int number = 0;
        std::vector<Handle<DefaultDialogController>> dialogsBelow = {};
    };
    std::vector<Offer> m_Offers;
    int m_LastNumber = 0;
};
