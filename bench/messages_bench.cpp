#include "core/di/service_container.h"
#include "core/ui/l10n/spell_dictionary.h"
#include "core/ui/l10n/stored_language_repository.h"
#include "fakes/memory_stores.h"
#include "timing.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>
#include <QTextStream>

#include <algorithm>

// Measures how long it takes to draw chat messages, and to type one.

using namespace Qt::StringLiterals;

// Measures the time from a key press until the character is drawn, with spell checking.
static void measureWriting(int characters)
{
    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.setInitialProperties({{u"hint"_s, QString()}});
    window.setSource(QUrl(u"qrc:/qt/qml/Orvo/Chat/ComposerField.qml"_s));
    window.resize(700, 200);
    window.show();
    const auto words = services().resolve<SpellDictionary>();
    while (!words->words().value())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);

    auto* editor = window.rootObject()->property("editor").value<QQuickItem*>();
    editor->forceActiveFocus();
    const QString text = u"Words and wrds with some more of them. "_s;
    print(u"%1 letters put into the composer"_s.arg(characters), elapsedMilliseconds([&] {
        editor->setProperty("text", text.repeated(characters / int(text.size())));
        window.grabWindow();
    }));
    std::vector<double> durations;
    for (int i = 0; i < 50; ++i) {
        durations.push_back(elapsedMilliseconds([&] {
            QKeyEvent key(QEvent::KeyPress, Qt::Key_A, Qt::NoModifier, u"a"_s);
            QCoreApplication::sendEvent(&window, &key);
            window.grabWindow();
        }));
    }
    std::ranges::sort(durations);
    print(u"A key press in a paragraph of %1 letters"_s.arg(characters), durations[25]);
}

int main(int argc, char* argv[])
{
    const QGuiApplication application(argc, argv);
    services().registerLazySingleton<PreferencesStore, MemoryPreferencesStore>();
    services().registerLazySingleton<LanguageRepository, StoredLanguageRepository>();
    services().registerLazySingleton<SpellDictionary, SpellDictionary>();

    QQuickView window;
    window.engine()->addImportPath(u"qrc:/qt/qml"_s);
    window.setSource(QUrl(u"qrc:/Messages.qml"_s));
    window.show();
    window.grabWindow();

    const auto measure = [&](const QString& what, const QString& message, int count) {
        print(what, elapsedMilliseconds([&] {
            window.rootObject()->setProperty("message", message);
            window.rootObject()->setProperty("count", count);
            window.grabWindow();
        }));
        window.rootObject()->setProperty("count", 0);
    };
    const QString usual
        = u"See you tomorrow at ten in the office :) The plans are at www.example.com/plans"_s;
    measure(u"The first 30 usual messages"_s, usual, 30);
    measure(u"30 usual messages"_s, usual, 30);
    measure(u"20,000 characters of \":)\""_s, u":)"_s.repeated(10'000), 1);
    measure(u"20,000 characters of \"www.\""_s, u"www."_s.repeated(5'000), 1);
    measure(u"1,000,000 letters without a space"_s, u"a"_s.repeated(1'000'000), 1);
    measure(u"1,000,000 empty lines"_s, u"\n"_s.repeated(1'000'000), 1);
    measure(u"10,000 tabs"_s, u"\t"_s.repeated(10'000), 1);
    measure(u"20,000 letters"_s, u"Zażółć gęślą jaźń. "_s.repeated(1'000), 1);

    measureWriting(100);
    measureWriting(10'000);
    measureWriting(200'000);
    services().clear();
}
