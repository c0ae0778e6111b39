#include "shell/Deployment.h"

#include "engine/Assets.h"
#include "engine/Storage.h"
#include "shell/Sports.h"

#include <QFileInfo>
#include <QUrl>

#include <stdexcept>

namespace {

Json& Stored()
{
    static Json s_Values = ReadJson(Assets::Bytes(QStringLiteral("deployment.json")).value_or(QByteArray())).value();
    return s_Values;
}

/// What follows a word among the arguments: "--sport futsal" or "--sport=futsal".
std::optional<QString> Option(const QStringList& arguments, const QString& name)
{
    for (qsizetype i = 1; i < arguments.size(); ++i) {
        if (arguments[i] == name)
            return arguments.value(i + 1);
        if (arguments[i].startsWith(name + QLatin1Char('=')))
            return arguments[i].mid(name.size() + 1);
    }
    return std::nullopt;
}

} // namespace

bool Deployment::Read(const QStringList& arguments)
{
    if (const std::optional<QString> file = Option(arguments, QStringLiteral("--deployment"))) {
        std::optional<Json> values = ReadJson(Storage::Read(*file).value_or(QByteArray()));
        if (!values || !values->is_object())
            throw std::runtime_error("\"" + file->toStdString() + "\" is no file of deployment settings");
        Stored() = std::move(*values);
    }
    const std::optional<QString> asked = Option(arguments, QStringLiteral("--sport"));
    const QString name = asked.value_or(Text("/sport"));
    if (!asked && name.isEmpty())
        return false;
    const std::optional<Sports::SPORTID> sport = Sports::SportFromName(name);
    if (!sport)
        throw std::runtime_error("There is no sport \"" + name.toStdString() + "\". There are " +
                                 Sports::OptionNames().join(QStringLiteral(", ")).toStdString());
    Sports::m_CurrentSport = *sport;
    return asked.has_value();
}

QStringList Deployment::FileOption(const QStringList& arguments)
{
    const std::optional<QString> file = Option(arguments, QStringLiteral("--deployment"));
    return file ? QStringList{QStringLiteral("--deployment"), *file} : QStringList();
}

QString Deployment::Scene(const QStringList& arguments)
{
    return Option(arguments, QStringLiteral("--scene")).value_or(QString());
}

QStringList Deployment::HandedOver(const QStringList& arguments)
{
    QStringList found;
    for (qsizetype i = 1; i < arguments.size(); ++i) {
        const QString& argument = arguments[i];
        if (argument == QLatin1String("--deployment") || argument == QLatin1String("--sport") ||
            argument == QLatin1String("--scene"))
            ++i; // its value
        else if (const QUrl url(argument); url.isLocalFile())
            found.append(url.toLocalFile());
        else if (argument.contains(QLatin1String("://")))
            found.append(argument);
        else if (!argument.isEmpty() && !argument.startsWith(QLatin1Char('-')))
            found.append(QFileInfo(argument).absoluteFilePath());
    }
    return found;
}

const Json& Deployment::Values()
{
    return Stored();
}

QString Deployment::Text(const char* place)
{
    const Json::json_pointer pointer(place);
    return Values().contains(pointer) && Values()[pointer].is_string() ? Values()[pointer].get<QString>() : QString();
}

QByteArray Deployment::Key()
{
    return QByteArray::fromBase64(Text("/key").toLatin1());
}
