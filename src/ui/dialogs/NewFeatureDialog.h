#pragma once

#include "ui/DialogController.h"

#include <QUrl>

/// Shows something new in the program: a title, a picture and what it is about. Only OK ends it.
class NewFeatureDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title MEMBER m_Title NOTIFY Changed)
    Q_PROPERTY(QString description MEMBER m_Description NOTIFY Changed)
    Q_PROPERTY(QUrl picture MEMBER m_Picture NOTIFY Changed)

public:
    void StartDialog(const QString& aTitle, const QString& textDescription, const QUrl& picture);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { OkButtonClicked(); }

private:
    QString m_Title;
    QString m_Description;
    QUrl m_Picture;
};

namespace DialogController {

inline void OpenNewFeatureDialog(const QString& text, const QString& desc, const QUrl& picture)
{
    Open<NewFeatureDialog>(text, desc, picture);
}
inline void CloseNewFeatureDialog()
{
    Close<NewFeatureDialog>();
}

} // namespace DialogController
