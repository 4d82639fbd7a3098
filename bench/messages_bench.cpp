#include <QElapsedTimer>
#include <QGuiApplication>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QTextStream>

// Draws messages as chats do.

using namespace Qt::StringLiterals;

int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.setSource(QUrl(u"qrc:/Messages.qml"_s));
    window.show();
    window.grabWindow();

    const auto measure = [&](const QString& what, const QString& message, int count) {
        QElapsedTimer timer;
        timer.start();
        window.rootObject()->setProperty("message", message);
        window.rootObject()->setProperty("count", count);
        window.grabWindow();
        const double duration = static_cast<double>(timer.nsecsElapsed()) / 1e6;
        QTextStream(stdout) << what << ": " << QString::number(duration, 'f', 1) << " ms\n";
        window.rootObject()->setProperty("count", 0);
    };
    const QString usual
        = u"See you tomorrow at ten in the office :) The plans are at www.example.com/plans"_s;
    measure(u"The first 30 usual messages"_s, usual, 30);
    measure(u"30 usual messages"_s, usual, 30);
    measure(u"20,000 characters of \":)\""_s, u":)"_s.repeated(10'000), 1);
    measure(u"20,000 characters of \"www.\""_s, u"www."_s.repeated(5'000), 1);
    measure(u"20,000 letters"_s, u"Zażółć gęślą jaźń. "_s.repeated(1'000), 1);
}
