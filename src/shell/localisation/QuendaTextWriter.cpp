/*
 * Turns groups of texts into C++ source: a class of static accessors, each asking QuendaManager
 * for a text by number, and a list of class and key pairs. WriteClass makes both from the same
 * list of groups, and both builders walk it in the same order and skip empty keys. Pair number n
 * therefore belongs to the accessor with number n, and a change to the order or the skipping in
 * one builder has to be made in the other too.
 */
#include "shell/localisation/QuendaTextWriter.h"

#include "engine/Storage.h"
#include "shell/localisation/QuendaSettings.h"

#include <QDir>

namespace {

const char* const CLASS_DIRECTORY = "/Quenda";
const char* const CLASS_NAME = "QuendaText";
const char* const EXTENSION = ".h";
const char* const HEADER = R"(#pragma once

#include "shell/localisation/QuendaManager.h"

// clang-format off

/// Every numbered text of the program, in the language that is spoken now. Written by `veldrin-texts`: change the
/// texts, not this file.
)";
const char* const CLASS_ATTRIBUTES = "class ";
const char* const NESTED_CLASS_ATTRIBUTES = "struct ";
const char* const PROPERTY_ATTRIBUTES = "static QString ";
const char* const PROPERTY_GET = "{ return QuendaManager::GetText(";
const char* const PROPERTY_GET_END = "); }";
const char* const SUMMARY_START = "/// ";

} // namespace

void QuendaTextWriter::WriteClass(const QList<QuendaTextClass>& allClasses)
{
    QDir().mkpath(GetDirectory());
    Storage::Write(GetDirectory() + "/" + CLASS_NAME + EXTENSION, BuildString(allClasses).toUtf8());
    Storage::Write(GetDirectory() + "/QuendaKeys.inc", BuildKeys(allClasses).toUtf8());
}

QString QuendaTextWriter::BuildString(const QList<QuendaTextClass>& allClasses)
{
    QString text = QString(HEADER) + CLASS_ATTRIBUTES + CLASS_NAME + "\n{\npublic:\n";
    // Runs on across the groups and does not restart: after a first group with three keys, the
    // second group begins at 3. An empty key uses up no number.
    int index = 0;
    for (const QuendaTextClass& group : allClasses) {
        const bool isNested = !group.className.isEmpty();
        const QString tabs(isNested ? 2 : 1, '\t');
        if (isNested) {
            text += '\n';
            // The summary of a nested class names its first three keys, or fewer where the group
            // is shorter.
            if (!group.properties.isEmpty())
                text += QString("\t") + SUMMARY_START + group.properties.mid(0, 3).join(QLatin1String(", ")) + '\n';
            text += QString("\t") + NESTED_CLASS_ATTRIBUTES + group.className + "\n\t{\n";
        }
        for (qsizetype i = 0; i < group.properties.size(); ++i) {
            if (group.properties[i].isEmpty())
                continue;
            // value() gives an empty string where a summary is lacking, so a short list of
            // summaries does no harm.
            text += tabs + SUMMARY_START + group.summaries.value(i) + '\n';
            text += tabs + PROPERTY_ATTRIBUTES + group.properties[i] + "()\n";
            text += tabs + '\t' + PROPERTY_GET + QString::number(index++) + PROPERTY_GET_END + '\n';
        }
        if (isNested)
            text += QLatin1String("\t};\n");
    }
    text += QLatin1String("};");
    // Done once at the end, so that the breaks inside HEADER are turned as well.
    return text.replace('\n', QLatin1String(QuendaSettings::LINE_BREAK));
}

QString QuendaTextWriter::BuildKeys(const QList<QuendaTextClass>& allClasses)
{
    QString text;
    for (const QuendaTextClass& group : allClasses)
        for (const QString& key : group.properties)
            if (!key.isEmpty())
                text += QStringLiteral("{\"%1\", \"%2\"},")
                            .arg(group.className.isEmpty() ? CLASS_NAME : group.className, key) +
                        QuendaSettings::LINE_BREAK;
    return text;
}

QString QuendaTextWriter::GetDirectory()
{
    return QuendaSettings::DataFolder + CLASS_DIRECTORY;
}
