#include "fakes/signed_out_services.h"

#include "core/ui/cities/city_search.h"

#include <QElapsedTimer>
#include <QEventLoop>
#include <QGuiApplication>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QTextStream>

// Opens the registration form for companies, types in it and opens a list of 1,000 industries.

using namespace Qt::StringLiterals;

void registerRegistration(FeatureRegistration& feature);

static QByteArray profiles()
{
    QByteArrayList industries;
    for (int id = 0; id < 1000; ++id)
        industries += "\"%1\": \"Industry %1\""_ba.replace("%1", QByteArray::number(id));
    return R"("profiles": {"1": {"profileName": "All", "industries": {)" + industries.join(',')
        + "}}}";
}

// Measures the time from the start of `work` until a frame shows the result.
static double untilShown(QQuickWindow& window, const auto& work)
{
    QElapsedTimer timer;
    timer.start();
    QEventLoop loop;
    const auto connection = QObject::connect(
        &window, &QQuickWindow::frameSwapped, &loop, &QEventLoop::quit, Qt::QueuedConnection);
    work();
    loop.exec();
    QObject::disconnect(connection);
    return static_cast<double>(timer.nsecsElapsed()) / 1e6;
}

static void print(const QString& what, std::vector<double> milliseconds)
{
    std::ranges::sort(milliseconds);
    QTextStream(stdout) << what << ": " << QString::number(milliseconds.front(), 'f', 1) << " to "
                        << QString::number(milliseconds.back(), 'f', 1) << " ms\n";
}

static QQuickItem* findField(QQuickItem* item, const QString& label)
{
    if (item->property("label").toString() == label)
        return item;
    for (QQuickItem* child : item->childItems()) {
        if (QQuickItem* found = findField(child, label))
            return found;
    }
    return nullptr;
}

int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    SignedOutServices fakes;
    registerRegistration(fakes.feature);
    registerCities(fakes.helper);
    fakes.accept(profiles());

    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.setResizeMode(QQuickView::SizeRootObjectToView);
    window.resize(1280, 720);
    const QUrl signIn(u"qrc:/qt/qml/Orvo/Authentication/SignInPage.qml"_s);
    const QUrl signUp(u"qrc:/qt/qml/Orvo/Registration/CompanySignUpPage.qml"_s);
    untilShown(window, [&] {
        window.setSource(signIn);
        window.show();
    });

    std::vector<double> openings;
    for (int i = 0; i < 5; ++i) {
        openings.push_back(untilShown(window, [&] { window.setSource(signUp); }));
        if (i < 4)
            untilShown(window, [&] { window.setSource(signIn); });
    }
    print(u"The first opening of the form"_s, {openings.front()});
    print(u"Later ones"_s, {openings.begin() + 1, openings.end()});

    findField(window.rootObject(), u"First name"_s)->forceActiveFocus();
    std::vector<double> keys;
    for (int i = 0; i < 30; ++i) {
        QElapsedTimer timer;
        timer.start();
        QKeyEvent press(QEvent::KeyPress, Qt::Key_A, {}, u"a"_s);
        QCoreApplication::sendEvent(&window, &press);
        keys.push_back(static_cast<double>(timer.nsecsElapsed()) / 1e6);
    }
    print(u"A key press"_s, keys);

    QMetaObject::invokeMethod(
        findField(window.rootObject(), u"Industry"_s), "optionSelected", Q_ARG(int, 0));
    QQuickItem* list = findField(window.rootObject(), u"Sub-industry"_s);
    std::vector<double> lists;
    for (int i = 0; i < 5; ++i) {
        lists.push_back(untilShown(window, [&] { list->setProperty("isOpen", true); }));
        untilShown(window, [&] { list->setProperty("isOpen", false); });
    }
    print(u"A list of 1,000 industries"_s, lists);
}
