#pragma once

#include <QString>

/// Hands the open project to a program of its own for analysing videos, where a club has it. Meanwhile this one rests.
class VideoAnalysis
{
public:
    static QString Program(); ///< its path, be it there or not
    static bool IsThere();
    /// A project without a file has nothing that could be handed over.
    static void RunVideoAnalysis();

    // It keeps a list of its videos beside each project, which goes along. What lay in its new place was of another
    // project, and goes into the trash.
    static void ProjectIsCopied(const QString& from, const QString& to); ///< from nowhere: it is new
    static void ProjectIsMoved(const QString& from, const QString& to);
};
