#include <QGuiApplication>
#include <QQmlApplicationEngine>

using namespace Qt::StringLiterals;

int main(int argc, char* argv[])
{
    QGuiApplication application(argc, argv);
    application.setApplicationName(u"orvo"_s);

    QQmlApplicationEngine engine;
    engine.addImportPath(u"qrc:/qt/qml"_s);
    engine.load(QUrl(u"qrc:/qt/qml/Orvo/App/Main.qml"_s));
    return engine.rootObjects().isEmpty() ? 1 : application.exec();
}
