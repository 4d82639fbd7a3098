#include "core/log/log.h"

#include <QDateTime>
#include <QDebug>

#include <array>
#include <cstdio>
#include <cxxabi.h>
#include <unistd.h>

static QString textOf(std::exception_ptr error)
{
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        const std::unique_ptr<char, decltype(&std::free)> type(
            abi::__cxa_demangle(typeid(exception).name(), nullptr, nullptr, nullptr), &std::free);
        return QString::fromUtf8(type.get()) + QStringLiteral(": ")
            + QString::fromUtf8(exception.what());
    } catch (...) {
        return QStringLiteral("an exception of an unknown type");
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

struct Level {
    char letter;
    char colour;
};

static Level levelOf(QtMsgType type)
{
    switch (type) {
    case QtDebugMsg:
        return {'D', '7'}; // white
    case QtInfoMsg:
        return {'I', '4'}; // blue
    case QtWarningMsg:
        return {'W', '3'}; // yellow
    default:
        return {'E', '1'}; // red
    }
}

// The name of the function that wrote the entry, without its result and arguments.
static QByteArray tagOf(const QMessageLogContext& context)
{
    if (!context.function)
        return context.category;
    QByteArray name(context.function);
    name.truncate(name.indexOf('('));
    return name.sliced(name.lastIndexOf(' ') + 1);
}

static void writeEntry(QtMsgType type, const QMessageLogContext& context, const QString& message)
{
    static const bool isRead = isatty(STDERR_FILENO);
    const Level level = levelOf(type);
    QByteArray entry = QDateTime::currentDateTime().toString(Qt::ISODateWithMs).toLatin1() + '\t'
        + level.letter + '\t' + tagOf(context) + ":\t " + message.toUtf8();
    if (isRead)
        entry = QByteArray("\033[3") + level.colour + 'm' + entry + "\033[0m";
    std::fputs((entry + '\n').constData(), stderr);
}

void initLogging()
{
    qInstallMessageHandler(writeEntry);
}
