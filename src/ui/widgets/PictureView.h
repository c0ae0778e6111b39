#pragma once

#include "engine/Event.h"

#include <QImage>
#include <QQuickItem>

/// Shows a picture that a controller holds, such as a team's logo: as large as fits, undistorted.
class PictureView : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QImage picture MEMBER m_Picture WRITE SetPicture NOTIFY Changed)
    Q_PROPERTY(bool isEmpty READ IsEmpty NOTIFY Changed)
    Q_PROPERTY(bool isFixed MEMBER m_IsFixed) ///< has all its pixels, whatever its size: for what grows and shrinks

public:
    explicit PictureView(QQuickItem* parent = nullptr);
    void SetPicture(const QImage& picture);
    bool IsEmpty() const { return m_Picture.isNull(); }

Q_SIGNALS:
    void Changed();

protected:
    QSGNode* updatePaintNode(QSGNode* node, UpdatePaintNodeData* data) override;

private:
    QImage m_Picture;
    bool m_IsNew = false;
    bool m_IsFixed = false;
    QSize m_ShownSize; ///< in pixels of the screen
    Subscription m_Resized;
};
