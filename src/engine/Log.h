#pragma once

#include "engine/Event.h"

#include <QString>

/// What the program has to say about itself: on the console, and to everyone who listens.
namespace Log {

enum class Type
{
    INFO,
    WARNING,
    ERROR,
    EXCEPTION ///< an error that nobody on its way had caught
};

struct Message
{
    Type type;
    QString text;
    QString stack; ///< calls that led here, of errors and exceptions only
};

// From any thread.
void Info(const QString& text);
void Warning(const QString& text);
void Error(const QString& text);
/// For catch blocks that end the way of an error.
void CurrentException();

/// Told on the main thread. What is logged meanwhile goes to the console only.
inline Event<const Message&> Written;

} // namespace Log
