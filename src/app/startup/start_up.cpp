#include "app/startup/start_up.h"

#include "app/di/composition_root.h"
#include "app/gallery/register_gallery.h"
#include "app/startup/application.h"
#include "app/startup/error_guard.h"
#include "app/startup/single_instance.h"
#include "app/startup/url_scheme.h"
#include "core/async/own_thread.h"
#include "core/log/log.h"
#include "core/platform/desktop/deep_link_holder.h"
#include "core/platform/desktop/desktop_window_service.h"
#include "core/platform/files/private_files.h"
#include "core/platform/local_time_zone.h"
#include "core/platform/mobile_platform.h"
#include "core/platform/network_reachability_checker.h"
#include "core/ui/controls/accessible_items.h"
#include "core/ui/l10n/language_repository.h"
#include "core/ui/l10n/translator.h"
#include "core/ui/theme/icon_pictures.h"
#include "core/ui/theme/toolkit_theme.h"
#include "feature/authentication/domain/startup_sign_in_use_case.h"

#include <QQmlApplicationEngine>
#include <QQmlComponent>
#include <QScopeGuard>
#include <QSettings>
#include <QSslConfiguration>
#include <QStandardPaths>
#include <QStyleHints>
#include <QTemporaryFile>
#include <QThreadPool>
#include <QTimer>
#include <QWebSocket>
#include <QWindow>

#include <malloc.h>
#include <sys/resource.h>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {

// An error that the user can fix.
struct StartUpError : std::runtime_error {
    explicit StartUpError(const QString& reason)
        : std::runtime_error(reason.toStdString())
        , reason(reason)
    {
    }
    QString reason;
};

bool isWritable(const QString& folder)
{
    QTemporaryFile file(folder + u"/XXXXXX"_s);
    return file.open() && file.write(QByteArray(4096, ' ')) > 0 && file.flush();
}

void requireWritableFolders()
{
    for (const auto location : {QStandardPaths::AppConfigLocation, QStandardPaths::AppDataLocation,
             QStandardPaths::CacheLocation}) {
        const QString folder = QStandardPaths::writableLocation(location);
        if (!makePrivateFolder(folder) || !isWritable(folder)) {
            throw StartUpError(Application::tr(
                "Orvo can't save its files in the folder “%1”. Make sure that you may write there "
                "and that the disk isn't full, then start Orvo again.")
                    .arg(QDir::toNativeSeparators(folder)));
        }
    }
}

// Other arguments are ignored, because any program may have sent them.
QList<QUrl> linksOf(const QStringList& arguments)
{
    QList<QUrl> links;
    for (const QString& argument : arguments) {
        const QUrl link(argument, QUrl::StrictMode);
        if (link.isValid() && link.scheme() == u"orvo")
            links.append(link);
    }
    return links;
}

// A later start also sends its activation token. Without it, the desktop wouldn't let the window
// come to the front.
constexpr auto activationToken = "XDG_ACTIVATION_TOKEN";
const auto activationOption = u"--activation-token="_s;

QStringList argumentsWithToken()
{
    QStringList arguments = QCoreApplication::arguments().sliced(1);
    const QString token = qEnvironmentVariable(activationToken);
    return token.isEmpty() ? arguments : arguments << activationOption + token;
}

// X11 desktops show a busy pointer until the started program opens a window. The running instance
// may have one already, so this one opens for a moment, out of sight.
void endBusyPointer()
{
    if (QGuiApplication::platformName() != u"xcb")
        return;
    QWindow window;
    window.setFlags(Qt::BypassWindowManagerHint);
    window.setGeometry(-1, -1, 1, 1);
    window.show();
}

void receiveLaterStart(const QStringList& arguments)
{
    for (const QString& argument : arguments) {
        if (argument.startsWith(activationOption))
            qputenv(activationToken, argument.sliced(activationOption.size()).toUtf8());
    }
    services().resolve<DesktopWindowService>()->showWindow();
    for (const QUrl& link : linksOf(arguments))
        services().resolve<DeepLinkHolder>()->receive(link);
}

// A folder in which other users can't create the program's lock and socket.
QString runtimeFolder()
{
    const QString shared = qEnvironmentVariableIsEmpty("XDG_RUNTIME_DIR")
        ? QString()
        : QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation);
    return shared.isEmpty() ? QStandardPaths::writableLocation(QStandardPaths::AppDataLocation)
                            : shared;
}

bool isTestBuild()
{
    return Environments(Environment::ORVO_ENVIRONMENT).testFlag(Environment::test);
}

// Test builds have their own files, lock and secrets, so that they can run beside an installed
// Orvo. `./run --large` sets the variable, because both companies have the user 12345.
QString applicationName()
{
    return isTestBuild() ? qEnvironmentVariable("ORVO_TEST_NAME", u"orvo-test"_s) : u"orvo"_s;
}

// Core dumps would contain the password. The limit is 1 byte, because with 0 the system could still
// send a dump to a crash reporter.
void forbidCoreDumps()
{
    static constexpr rlimit oneByte{1, 1};
    setrlimit(RLIMIT_CORE, &oneByte);
}

// Restores an environment variable at the end of the scope, so that child processes don't inherit a
// change that is only for Qt.
auto restoredVariable(const char* name)
{
    return qScopeGuard([name, former = qgetenv(name)] {
        if (former.isNull())
            qunsetenv(name);
        else
            qputenv(name, former);
    });
}

// Qt 6.8 collects garbage in steps. On a busy computer it crashes if a view is created between two
// of them, so the engine does all steps at once, as in Qt 6.4. It reads the variable when it is
// created.
std::unique_ptr<QQmlApplicationEngine> createEngine()
{
    static constexpr auto stepTime = "QV4_GC_TIMELIMIT";
    const auto restoredStepTime = restoredVariable(stepTime);
    qputenv(stepTime, "0");
    return std::make_unique<QQmlApplicationEngine>();
}

// Shows the reason in a window that needs none of the program's services.
void showFailure(const QString& reason)
{
    QQmlApplicationEngine engine;
    engine.addImportPath(u"qrc:/qt/qml"_s);
    engine.setInitialProperties({{u"reason"_s, reason}});
    engine.load(QUrl(u"qrc:/qt/qml/Orvo/StartUp/StartUpFailure.qml"_s));
    if (!engine.rootObjects().isEmpty())
        QGuiApplication::exec();
}

void load(std::unique_ptr<QQmlApplicationEngine>& engine, const QString& view)
{
    try {
        engine->load(QUrl(u"qrc:/qt/qml/Orvo/"_s + view));
    } catch (...) {
        std::ignore = engine.release(); // destroying its broken views would abort the program
        throw;
    }
    if (engine->rootObjects().isEmpty())
        throw std::runtime_error("the window can't be built");
}

// Loads the views' files in the background, without creating the views.
std::vector<std::unique_ptr<QQmlComponent>> preload(QQmlEngine& engine, const QStringList& views)
{
    std::vector<std::unique_ptr<QQmlComponent>> files;
    for (const QString& view : views) {
        files.push_back(std::make_unique<QQmlComponent>(
            &engine, QUrl(u"qrc:/qt/qml/Orvo/"_s + view), QQmlComponent::Asynchronous));
    }
    return files;
}

int runView(std::unique_ptr<QQmlApplicationEngine> engine, Translator& translator,
    const QString& view, const QStringList& nextViews = {})
{
    engine->addImportPath(u"qrc:/qt/qml"_s);
    IconPictures::addProviderTo(*engine);
    logFrameworkErrors(*engine);
    const Subscription language
        = services().resolve<LanguageRepository>()->watchInterfaceLanguage().subscribe(
            [&](InterfaceLanguage chosen) {
                translator.show(languageCode(chosen));
                engine->retranslate();
            });
    load(engine, view);
    const auto files = preload(*engine, nextViews);
    // The sign-in page may stay open for long, so return the memory that the start no longer needs.
    QTimer::singleShot(5s, engine.get(), [] { malloc_trim(0); });
    Application::guardViews(engine.get());
    return QGuiApplication::exec();
}

// The catalogue of controls, for developers of views.
bool wantsGallery()
{
    return isTestBuild() && QCoreApplication::arguments().contains(u"--gallery"_s);
}

int openGallery(Translator& translator)
{
    configureDependencies(services());
    RegistrationHelper helper(services());
    registerGallery(helper);
    return runView(createEngine(), translator, u"Gallery/GalleryWindow.qml"_s);
}

QStringList viewsAfterLogo()
{
    if (services().resolve<SignInSettingsStore>()->isAutoSignIn()) {
        if (isMobilePlatform())
            return {u"Shell/PhoneShell.qml"_s, u"Conversations/PhoneConversationListView.qml"_s};
        return {u"Shell/SignedInShell.qml"_s, u"Conversations/ConversationListView.qml"_s};
    }
    return {u"Authentication/SignInPage.qml"_s};
}

// Loads the TLS libraries and certificates early, so that the first connection doesn't wait for
// them.
void prepareEncryption()
{
    QThreadPool::globalInstance()->start([] { QSslConfiguration::defaultConfiguration(); });
}

// Some X11 desktops only show an icon that the window sets.
void showWindowIcon()
{
    if (QGuiApplication::platformName() == u"xcb")
        QGuiApplication::setWindowIcon(QIcon(u":/assets/images/svg/qv_signet.svg"_s));
}

void registerWithDesktop()
{
    const QString applications
        = QStandardPaths::writableLocation(QStandardPaths::ApplicationsLocation);
    if (hasInstalledEntry()) // an own entry would open links in place of the installed program
        return removeUrlScheme(applications);
    registerUrlScheme(applications, QCoreApplication::applicationFilePath());
    installIcon(QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation));
}

int openWindow(const SingleInstance& instance, Translator& translator)
{
    requireWritableFolders();
    auto engine = createEngine(); // before threads read the environment
    configureDependencies(services());
    registerWithDesktop();

    const QList<QUrl> links = linksOf(QCoreApplication::arguments().sliced(1));
    if (!links.isEmpty())
        services().resolve<DeepLinkHolder>()->initialLink = links.first();

    const Subscription laterStarts = instance.laterStarts.subscribe(receiveLaterStart);
    prepareEncryption();
    QTimer::singleShot(0, qApp, showWindowIcon);
    services().resolve<NetworkReachabilityChecker>(); // follows the network from now on
    std::ignore = services().build<StartupSignInUseCase>()();
    return runView(std::move(engine), translator, u"Shell/OrvoApp.qml"_s, viewsAfterLogo());
}

// The interval for double clicks that the user has chosen in Plasma. Without Plasma's theme, Qt
// doesn't know it.
void useDoubleClickInterval()
{
    const QString settings
        = QStandardPaths::locate(QStandardPaths::GenericConfigLocation, u"kdeglobals"_s);
    const int interval
        = QSettings(settings, QSettings::IniFormat).value(u"KDE/DoubleClickInterval"_s).toInt();
    if (interval > 0)
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(interval);
}

std::unique_ptr<Application> createApplication(int& argc, char** argv)
{
    // Orvo has its own looks. Plasma's theme would delay the start by 0.2 s, replace the colours
    // when the user changes them there, and abort the program, because it requires a QApplication.
    static constexpr auto theme = "QT_QPA_PLATFORMTHEME";
    const auto restoredTheme = restoredVariable(theme);
    qunsetenv(theme);
    QGuiApplication::setDesktopSettingsAware(false);

    // With version 1 of this protocol, Qt 6.4 crashes on desktops without a keyboard and a mouse,
    // such as a headless Weston. It ignores version 3, which newer versions of Qt need for GNOME's
    // input methods and Phosh's on-screen keyboard.
    static constexpr auto protocols = "QT_WAYLAND_TEXT_INPUT_PROTOCOL";
    const auto restoredProtocols = restoredVariable(protocols);
    if (!qEnvironmentVariableIsSet(protocols))
        qputenv(protocols, "zwp_text_input_v2;zwp_text_input_v3");
    auto application = std::make_unique<Application>(argc, argv);
    useDoubleClickInterval();
    return application;
}

} // namespace

int runApplication(int argc, char* argv[])
{
    initLogging();
    installErrorGuard();
    if (!isTestBuild())
        forbidCoreDumps();

    setTimeZoneVariable();
    const auto application = createApplication(argc, argv);
    application->endOnSignals();
    followLocalTimeZone(application.get());
    application->setApplicationName(applicationName());
    // Other copies of the program may have left desktop entries in the user's folder, which would
    // hide an installed entry with the same name.
    application->setDesktopFileName(isInstalled() ? u"orvo-messenger"_s : u"orvo"_s);
    applyToolkitTheme();
    installAccessibleItems();
    Translator translator;
    translator.show(languageCode(systemInterfaceLanguage()));

    // Destroyed after `end`, so that the next instance only starts when this one has stored
    // everything.
    const QString folder = runtimeFolder();
    SingleInstance instance(folder + u'/' + application->applicationName());
    const auto end = qScopeGuard([&application] {
        services().clear();
        awaitOwnThreads(std::chrono::seconds(1));
        // Qt can't close encrypted connections properly once the application is being destroyed.
        qDeleteAll(application->findChildren<QWebSocket*>());
    });
    QString reason = Application::tr("Orvo couldn't start. Please try again.");
    try {
        if (wantsGallery())
            return openGallery(translator);
        if (!QFileInfo::exists(folder))
            requireWritableFolders();
        if (instance.ensureSingleInstance(argumentsWithToken()))
            return openWindow(instance, translator);
        endBusyPointer();
        return 0;
    } catch (const StartUpError& error) {
        reason = error.reason;
        onZonedError(std::current_exception());
    } catch (...) {
        onZonedError(std::current_exception());
    }
    instance.release();
    showFailure(reason);
    return 1;
}
