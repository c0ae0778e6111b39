import QtQuick

// What concerns the whole project and program.
Row {
    height: 96
}
