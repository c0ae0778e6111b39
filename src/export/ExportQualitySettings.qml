import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property ExportQualitySettings dialog

    controller: dialog
    title: QuendaText.DialogLabels.SETTINGS_QUALITY_SETTINGS
    sideButtons: [
        PushButton {
            objectName: "Reset Settings Button"
            text: QuendaText.Own.resetSettings
            onClicked: look.dialog.ResetSettingsButton()
        }
    ]

    component SizeRow: SettingRow {
        id: row

        property alias name: field.objectName
        property alias value: field.text
        property string unit: "px"

        signal edited(string text)

        Row {
            spacing: 8

            NumberField {
                id: field

                onTextEdited: row.edited(text)
            }
            ThemedText {
                width: 20
                anchors.verticalCenter: parent.verticalCenter
                text: row.unit
                color: Theme.mute
            }
        }
    }

    ThemedText {
        width: parent.width
        bottomPadding: 8
        horizontalAlignment: Text.AlignLeft
        wrapMode: Text.Wrap
        text: QuendaText.DialogLabels.EXPORT_QUALITY_DESC
        color: Theme.mute
    }
    SizeRow {
        name: "Image Size Input"
        text: QuendaText.DialogLabels.EXPORT_QUALITY_IMAGE
        value: look.dialog.imageSize
        onEdited: text => look.dialog.imageSize = text
    }
    SizeRow {
        name: "Video 2D Size Input"
        note: QuendaText.Own.largestVideo.arg(look.dialog.largestVideo)
        text: QuendaText.DialogLabels.EXPORT_QUALITY_VIDEO2D
        value: look.dialog.video2DSize
        onEdited: text => look.dialog.video2DSize = text
    }
    SizeRow {
        name: "Video 3D Size Input"
        note: QuendaText.Own.largestVideo.arg(look.dialog.largestVideo)
        text: QuendaText.DialogLabels.EXPORT_QUALITY_VIDEO3D
        value: look.dialog.video3DSize
        onEdited: text => look.dialog.video3DSize = text
    }
    SizeRow {
        name: "Video Vertical Size Input"
        note: QuendaText.Own.largestVideo.arg(look.dialog.largestUprightVideo)
        text: QuendaText.DialogLabels.EXPORT_QUALITY_VERTICALVIDEO
        value: look.dialog.videoVerticalSize
        onEdited: text => look.dialog.videoVerticalSize = text
    }
    SizeRow {
        name: "Document Size Input"
        text: QuendaText.DialogLabels.EXPORT_QUALITY_DOCUMENT
        value: look.dialog.documentSize
        onEdited: text => look.dialog.documentSize = text
    }
    SizeRow {
        name: "Jpeg Quality Input"
        text: QuendaText.DialogLabels.EXPORT_JPEG_QUALITY
        unit: "%"
        value: look.dialog.jpegQuality
        onEdited: text => look.dialog.jpegQuality = text
    }
    SettingRow {
        text: QuendaText.Own.panorama

        ComboBoxField {
            objectName: "Panorama Size Combo"
            implicitWidth: 124
            list: look.dialog.img360Combo
        }
    }
    SettingRow {
        text: QuendaText.Own.videoFrameRate

        ComboBoxField {
            objectName: "Video Fps Combo"
            implicitWidth: 124
            list: look.dialog.videoFpsCombo
        }
    }
    SettingRow {
        text: QuendaText.DialogLabels.SETTINGS_ANTIALIASING
        separated: false

        ComboBoxField {
            objectName: "Antialis Combo"
            implicitWidth: 124
            list: look.dialog.antialisCombo
        }
    }
}
