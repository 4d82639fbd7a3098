#include <QGuiApplication>
#include <QQmlApplicationEngine>

// The smallest program with a window, for comparison.
int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    QQmlApplicationEngine engine;
    engine.loadData("import QtQuick\nWindow { visible: true; width: 1280; height: 720 }");
    return QGuiApplication::exec();
}
