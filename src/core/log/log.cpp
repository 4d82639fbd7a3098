/*
 * Writes log entries to stderr. The log functions add the caller's source location and hand the
 * message to Qt, which passes it to writeEntry() once initLogging() has installed that handler.
 * Qt's own messages take the same way. There, an entry is dropped during a LogPause on its thread
 * or above the limit per second; otherwise it is formatted and written.
 */
#include "core/log/log.h"

#include <QDebug>
#include <QMap>

#include <atomic>
#include <cstdio>
#include <ctime>
#include <cxxabi.h>
#include <unistd.h>

using namespace Qt::StringLiterals;

static QString textOf(const std::exception& error)
{
    // The demangled name is allocated with malloc, so it has to be released with free.
    const std::unique_ptr<char, decltype(&std::free)> type(
        abi::__cxa_demangle(typeid(error).name(), nullptr, nullptr, nullptr), &std::free);
    const QString kind = QString::fromUtf8(type.get()).remove(u"(anonymous namespace)::"_s);
    const QString reason = QString::fromUtf8(error.what());
    return reason.isEmpty() ? kind : kind + u": "_s + reason;
}

static QString textOf(std::exception_ptr error)
{
    // Rethrowing gives access to the exception behind the pointer. The pointer mustn't be null,
    // which logError() checks before the call.
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        return textOf(exception);
    } catch (...) {
        return u"an exception of an unknown type"_s;
    }
}

static QMessageLogger logger(const std::source_location& origin)
{
    return {origin.file_name(), static_cast<int>(origin.line()), origin.function_name()};
}

void logError(const QString& message, std::exception_ptr error, std::source_location origin)
{
    logger(origin).critical().noquote() << (error ? message + u'\n' + textOf(error) : message);
}

void logError(const QString& message, const std::exception& error, std::source_location origin)
{
    // The error's text is already in the message, so no exception pointer is passed on.
    logError(message + u'\n' + textOf(error), nullptr, origin);
}

void logWarning(const QString& message, std::source_location origin)
{
    logger(origin).warning().noquote() << message;
}

void logInfo(const QString& message, std::source_location origin)
{
    logger(origin).info().noquote() << message;
}

void logDebug(const QString& message, std::source_location origin)
{
    logger(origin).debug().noquote() << message;
}

// Counts instead of a flag, so that nested pauses work; other threads keep logging.
static thread_local int pauses = 0;

LogPause::LogPause()
{
    ++pauses;
}

LogPause::~LogPause()
{
    --pauses;
}

// Returns the function's name as in the source. For a lambda, returns the name of the function
// around it.
static QByteArray functionNameOf(const QMessageLogContext& context)
{
    QByteArray name(context.function ? context.function : "unknown");
    name.replace("(anonymous namespace)::", "");
    // Cuts a name such as "f()::(anonymous class)::operator()" down to "f()".
    const qsizetype lambda = name.indexOf("::(anonymous class)");
    return lambda < 0 ? name : name.first(lambda);
}

// Data from other users and servers can cause any number of entries, which must not fill the disk.
static bool isOverLimit()
{
    static constexpr int maxPerSecond = 1000;
    static std::atomic<std::time_t> second;
    static std::atomic<int> entries;
    const std::time_t now = std::time(nullptr);
    // Only the first thread to store a new second sees the old value and resets the counter.
    // Within a second, 999 entries pass; the 1000th is replaced by the notice, and later ones are
    // dropped silently.
    if (second.exchange(now) != now)
        entries = 0;
    const int count = ++entries;
    if (count == maxPerSecond)
        std::fputs("Further entries are left out until the next second\n", stderr);
    return count >= maxPerSecond;
}

// Entries on a terminal have colours for their levels.
static void writeEntry(QtMsgType type, const QMessageLogContext& context, const QString& message)
{
    if (pauses > 0 || isOverLimit())
        return;
    static const bool isTerminal = isatty(STDERR_FILENO);
    static const QMap<QtMsgType, char> colours{
        {QtDebugMsg, '7'}, {QtInfoMsg, '4'}, {QtWarningMsg, '3'}}; // white, blue, yellow
    // Needs a variable of its own, because the new context only points to the text.
    const QByteArray functionName = functionNameOf(context);
    QByteArray entry = qFormatLogMessage(
        type, {context.file, context.line, functionName, context.category}, message)
                           .toUtf8();
    // A warning starts with "\033[33m"; levels that aren't in the map get '1', red.
    if (isTerminal)
        entry = QByteArray("\033[3") + colours.value(type, '1') + 'm' + entry + "\033[0m";
    // The entry and its line break go out in one call, so entries of several threads don't mix
    // within a line.
    std::fputs((entry + '\n').constData(), stderr);
}

void initLogging()
{
    qSetMessagePattern(
        u"%{time yyyy-MM-dd HH:mm:ss.zzz}\t"
        "%{if-debug}D%{endif}%{if-info}I%{endif}%{if-warning}W%{endif}%{if-critical}E%{endif}"
        "%{if-fatal}E%{endif}\t%{function}:\t %{if-category}%{category}: %{endif}%{message}"_s);
    qInstallMessageHandler(writeEntry);
}
