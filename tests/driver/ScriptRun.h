#pragma once

#include "engine/Json.h"

#include <QImage>
#include <QString>
#include <QTemporaryDir>

#include <functional>

/// Runs a script in the whole program, in a folder of its own, and keeps what it left there. Brings a display along
/// where there is none.
class ScriptRun
{
public:
    /// Without a home, in a new one. The program is killed as soon as `shallDie` holds; another one may take its place.
    explicit ScriptRun(const QString& script, const QStringList& arguments = {}, const QString& home = QString(),
                       const std::function<bool()>& shallDie = {}, const QString& program = QString());

    /// Where one of the programs stands that are tried here.
    static QString Program(const QString& name = QStringLiteral("veldrin-driver"));

    int ExitCode() const { return m_ExitCode; }
    QString Errors() const { return m_Errors; } ///< empty when the script ran to its end

    QByteArray Bytes(const QString& file) const;
    QImage Picture(const QString& file) const { return QImage::fromData(Bytes(file)); }
    Json State(const QString& file) const { return ReadJson(Bytes(file)).value_or(Json()); }

private:
    QTemporaryDir m_Folder;
    int m_ExitCode = -1;
    QString m_Errors;
};

double Distance(const Json& a, const Json& b); ///< of two places in a state
