#pragma once

#include "app/router/navigation_guard.h"
#include "app/router/page_frames.h"
#include "core/domain/interlocutor.h"
#include "core/domain/router_location_holder.h"
#include "core/messaging/qv_client.h"

#include <QTimer>
#include <QtQml/qqmlregistration.h>

class QJSEngine;
class QQmlEngine;

// Opens and closes the pages and dialogs of the window. Calls take effect in the next iteration of
// the event loop, because they may come from views that are then destroyed.
class AppRouter : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(RouterState state READ state NOTIFY stateChanged)
    Q_PROPERTY(bool isInCall READ isInCall NOTIFY isInCallChanged)
    Q_PROPERTY(QAbstractItemModel* rootPages READ rootPages CONSTANT)
    Q_PROPERTY(QAbstractItemModel* signedInPages READ signedInPages CONSTANT)
    Q_PROPERTY(QAbstractItemModel* navigationBarPages READ navigationBarPages CONSTANT)
    Q_PROPERTY(QAbstractItemModel* homePages READ homePages CONSTANT)
    Q_PROPERTY(QAbstractItemModel* dialogs READ dialogs CONSTANT)

public:
    AppRouter(std::vector<Route> routes, std::shared_ptr<QVClient> client,
        std::function<bool()> isAutoSignInEnabled, std::shared_ptr<RouterLocationHolder> location);

    static AppRouter* create(QQmlEngine* engine, QJSEngine* scriptEngine);

    const RouterState& state() const { return m_frames.state; }
    QAbstractItemModel* rootPages() { return &m_rootPages; }
    QAbstractItemModel* signedInPages() { return &m_signedInPages; }
    QAbstractItemModel* navigationBarPages() { return &m_navigationBarPages; }
    QAbstractItemModel* homePages() { return &m_homePages; }
    QAbstractItemModel* dialogs() { return &m_dialogs; }

    // Replaces all open pages by this page and the pages that its path is nested in. A dialog only
    // replaces open dialogs. `attached` contains values for the view's properties. If a required
    // property is missing, the fallback is shown instead of the view.
    Q_INVOKABLE void go(const QString& location, const QVariantMap& attached = {});

    // Opens a page or dialog over the current one. `values` are inserted into the route's path and
    // query.
    Q_INVOKABLE void push(
        const QString& name, const QVariantMap& values = {}, const QVariantMap& attached = {});

    // Closes a page or dialog, even if other pages cover it. The lowest page stays open.
    Q_INVOKABLE void close(int key);

    // Like close(), but asks the user first if unsaved changes would be lost, as go() does. For
    // keys and buttons that users may press by mistake: Escape, close and back.
    Q_INVOKABLE void leave(int key);

    // Ends the program. If unsaved changes would be lost, asks the user first and returns false.
    // Does the same if the user is in a call, unless `endsCall` is true.
    Q_INVOKABLE bool quit(bool endsCall = false);

    bool isInCall() const { return m_isInCall; }
    void setInCall(bool isInCall);

    // Sets whether a page or dialog has unsaved changes.
    Q_INVOKABLE void setChanged(int key, bool hasChanges);

    // Discards unsaved changes and continues the action that waited for the user's decision, such
    // as opening another page.
    Q_INVOKABLE void discardChanges();

    // For a phone's back key: closes the topmost page or dialog, and asks before the program ends.
    Q_INVOKABLE void back();

    // Whether a page or dialog of this route is open, even if other pages cover it.
    Q_INVOKABLE bool isOpen(const QString& name) const;

    Q_INVOKABLE void openChat(const Interlocutor& interlocutor, const QString& conversationId = {},
        const QString& messageId = {});
    Q_INVOKABLE void openConversationsPage();

    // Does nothing outside the environment "test".
    Q_INVOKABLE void openDeveloperMenu();

    // Opens a link from outside the program, which may contain any path.
    Q_INVOKABLE void openLink(const QString& path);

Q_SIGNALS:
    void stateChanged();
    void isInCallChanged();

    // A page or dialog that was already open has been opened again, for example by a link.
    void openedAgain(int key);

    // The last open page of this route was closed. Its view can't report this, because the view is
    // also destroyed while other pages cover it.
    void pageClosed(const QString& name);

private:
    RoutedPage withKey(RoutedPage page);
    std::optional<QString> redirectFor(const QString& path) const;
    void moveTo(OpenPages next);
    void change(const std::function<void(OpenPages&)>& change);
    void show(OpenPages next);
    void showNow();
    void reportClosedPages();

    std::vector<Route> m_routes;
    std::shared_ptr<QVClient> m_client;
    std::function<bool()> m_isAutoSignInEnabled;
    std::shared_ptr<RouterLocationHolder> m_location;

    bool m_isInCall = false;
    int m_lastKey = 0;
    NavigationGuard m_guard;
    OpenPages m_open;
    bool m_isShowPending = false;
    QTimer m_fadeOut; // runs while closed pages fade out

    PageFrames m_frames;
    QSet<QString> m_openNames; // the names of the routes that were open at the last update
    RoutedPagesModel m_rootPages;
    RoutedPagesModel m_signedInPages;
    RoutedPagesModel m_navigationBarPages;
    RoutedPagesModel m_homePages;
    RoutedPagesModel m_dialogs;
    Subscription m_authentication;
};
