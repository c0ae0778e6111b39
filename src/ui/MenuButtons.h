#pragma once

/// The file menu. Not there yet: its buttons do nothing.
class MenuButtons
{
public:
    static void NewProjectButtonClicked() {}
    static void OpenButtonClicked() {}
    static void SaveButtonClicked() {}
    static void SaveAsButtonClicked() {}
    static void ExportButtonClicked() {}
    static void FieldButtonClicked() {}
};
