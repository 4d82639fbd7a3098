#include <QGuiApplication>
#include <QQmlApplicationEngine>

// A minimal program with a window. start_up_bench compares Orvo's start with it.
int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    QQmlApplicationEngine engine;
    engine.loadData("import QtQuick\nWindow { visible: true; width: 1280; height: 720 }");
    return QGuiApplication::exec();
}
