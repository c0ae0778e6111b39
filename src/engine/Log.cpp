/*
 * Each logged text goes to stderr on the calling thread and then, on the application's thread, to
 * whoever listens to Written. The public functions differ in the type they hand to Write, which
 * takes the call stack for errors and exceptions before anything is printed.
 */
#include "engine/Log.h"

#include <QCoreApplication>
#include <QScopeGuard>
#include <QThread>

#include <cstdio>
#if __has_include(<execinfo.h>)
#include <execinfo.h>
#endif

namespace {

QString Stack()
{
    QString stack;
#if __has_include(<execinfo.h>)
    void* calls[32];
    const int count = backtrace(calls, 32);
    // The names and the array that points to them are one allocated block, so a single free
    // releases them all. On failure it is null and the stack stays empty.
    if (char** names = backtrace_symbols(calls, count)) {
        for (int i = 1; i < count; ++i) // not this function
            stack += QString::fromLocal8Bit(names[i]) + QLatin1Char('\n');
        std::free(names);
    }
#endif
    return stack;
}

void Deliver(const Log::Message& message)
{
    // A listener that logs would come back in here without end. The nested message has already
    // been printed by then.
    static bool s_Delivering = false;
    if (s_Delivering)
        return;
    s_Delivering = true;
    const auto done = qScopeGuard([] { s_Delivering = false; });
    Log::Written(message);
}

void Write(Log::Type type, const QString& text)
{
    const bool serious = type == Log::Type::ERROR || type == Log::Type::EXCEPTION;
    const Log::Message message{type, text, serious ? Stack() : QString()};
    std::fputs((text + QLatin1Char('\n') + message.stack).toLocal8Bit().constData(), stderr);

    // Without an application there is no event loop to queue on, so the message is delivered at
    // once. From another thread the lambda takes a copy, as the local message is gone when it
    // runs.
    const QCoreApplication* application = QCoreApplication::instance();
    if (!application || application->thread() == QThread::currentThread())
        Deliver(message);
    else
        QMetaObject::invokeMethod(QCoreApplication::instance(), [message] { Deliver(message); });
}

} // namespace

void Log::Info(const QString& text)
{
    Write(Type::INFO, text);
}

void Log::Warning(const QString& text)
{
    Write(Type::WARNING, text);
}

void Log::Error(const QString& text)
{
    Write(Type::ERROR, text);
}

void Log::CurrentException()
{
    try {
        // Rethrows what is being handled to learn its type. Outside a catch block this would end
        // the program.
        throw;
    } catch (const std::exception& error) {
        Write(Type::EXCEPTION, QString::fromUtf8(error.what()));
    } catch (...) {
        Write(Type::EXCEPTION, QStringLiteral("Unknown error"));
    }
}
