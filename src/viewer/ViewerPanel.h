#pragma once

#include "viewer/ViewerCameras.h"
#include "viewer/ViewerObjects.h"

#include <QAbstractListModel>
#include <QImage>
#include <QRectF>
#include <QStringList>
#include <QtQml/qqmlregistration.h>

/// The viewer's toolbar: what stands where in a window of which width, and what it does. A list of its controls for
/// their look. They follow whatever changes cameras and teams, as the other program does that, too.
class ViewerPanel : public QAbstractListModel
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the viewer")
    Q_PROPERTY(qreal width MEMBER m_Width) ///< of the window
    Q_PROPERTY(bool isShown READ IsShown NOTIFY Changed)
    Q_PROPERTY(bool hasWatermark READ HasWatermark NOTIFY Changed)
    Q_PROPERTY(QString tip READ Tip NOTIFY Changed)          ///< about what the pointer rests on
    Q_PROPERTY(bool isSteered READ IsSteered NOTIFY Changed) ///< the pointer moves the camera, and stands still
    Q_PROPERTY(qreal fieldOfView READ FieldOfView WRITE SetFieldOfView NOTIFY Changed)

public:
    ViewerPanel(ViewerCameras& cameras, ViewerObjects& objects);

    enum Kind
    {
        PICTURE, ///< there to be seen only
        FRAME,   ///< around what belongs together
        LOGO,
        SWITCH,
        BUTTON,
        HELD, ///< acts as long as it is pressed
        SLIDER
    };
    Q_ENUM(Kind)
    /// Where a control stands; empty in windows that are too narrow for it.
    static QRectF PlaceOf(int control, float windowWidth);

    // What the look tells of the pointer.
    Q_INVOKABLE void PointAt(int control);
    Q_INVOKABLE void LeaveAlone(int control);
    Q_INVOKABLE void Hold(int control, bool isHeld);
    Q_INVOKABLE void Click(int control);

    void Switch(bool isOn) { m_IsOn = isOn; }
    void SetLanguage(int language); ///< 0 English, 1 Brazilian Portuguese, 2 European Portuguese; others change nothing
    QString Text(const QString& key) const; ///< in its language
    void SetLogo(int team, const QImage& logo);

    /// A picture of the field is wanted: the toolbar makes room until it is made.
    bool IsPictureWanted() const { return m_IsPictureWanted; }
    void PictureIsMade() { m_IsPictureWanted = false; }

    /// Carries out what is held, and follows what has changed.
    void StepFrame();

    bool IsShown() const { return m_IsOn && !m_IsPictureWanted; }
    bool HasWatermark() const { return m_IsOn && m_IsPictureWanted; }
    const QString& Tip() const { return m_Tip; }
    bool IsSteered() const { return m_Cameras.Free != ViewerCameras::FreeMode::NONE; }
    qreal FieldOfView() const { return m_Cameras.Current().fieldOfView; }
    void SetFieldOfView(qreal degrees) { m_Cameras.ZoomCameraToValue(float(degrees)); }

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

Q_SIGNALS:
    void Changed();

private:
    struct State
    {
        QRectF place;
        bool isOn = false;
        bool operator==(const State&) const = default;
    };
    bool IsLit(int control) const;
    QString TipNow() const;

    ViewerCameras& m_Cameras;
    ViewerObjects& m_Objects;
    qreal m_Width = 0;
    bool m_IsOn = true;
    bool m_IsPictureWanted = false;
    int m_Language = 0;
    int m_Pointed = -1;
    int m_Held = -1;
    std::vector<State> m_Shown;
    std::array<QImage, 2> m_Logos;
    QString m_Tip;
    std::tuple<bool, bool, bool, qreal> m_Told;
};
