import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property RepositoryDialog dialog

    controller: dialog
    title: dialog.title
    closable: true
    okText: ""
    cancelText: ""

    LeadRow {
        objectName: "Projects Button"
        icon: "boards"
        text: QuendaText.Own.projects
        onClicked: look.dialog.OnGetPostsClicked()
    }
    LeadRow {
        objectName: "Login Button"
        visible: look.dialog.hasUsers
        icon: "person"
        text: look.dialog.isLoggedIn ? QuendaText.LOGOUT_LABEL : QuendaText.LOGIN_LABEL
        note: look.dialog.user
        leads: !look.dialog.isLoggedIn
        onClicked: look.dialog.LoginOutClicked()
    }
    LeadRow {
        objectName: "Web Button"
        visible: look.dialog.hasSite
        icon: "web"
        text: QuendaText.Repositories.GO_TO_SITE
        leads: false
        onClicked: look.dialog.GotoSiteClick()
    }
    Item {
        width: 1
        height: 12
        visible: look.dialog.canBeRemoved
    }
    LeadRow {
        objectName: "Remove Button"
        visible: look.dialog.canBeRemoved
        icon: "bin"
        text: QuendaText.Repositories.REMOVE
        color: Theme.danger
        leads: false
        onClicked: look.dialog.RemoveClicked()
    }
}
