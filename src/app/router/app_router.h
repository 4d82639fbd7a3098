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

// Moves the window from page to page. Calls take effect together, in the next turn of the event
// loop, for they come from views that may have to go.
class AppRouter : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(RouterState state READ state NOTIFY stateChanged)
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

    // Shows a page in place of all others, with those that its path is nested in below it, or a
    // dialog in place of the open ones. `attached` are values for properties of its view, here as
    // below. A view that misses a required one leaves its place to the fallback.
    Q_INVOKABLE void go(const QString& location, const QVariantMap& attached = {});

    // Shows a page or dialog over the current one. `values` fill the route's path and query.
    Q_INVOKABLE void push(
        const QString& name, const QVariantMap& values = {}, const QVariantMap& attached = {});

    // Closes a page or dialog, wherever it lies. The page at the bottom stays.
    Q_INVOKABLE void close(int key);

    // The same by a key, a cross or a way back, which may be pressed without thinking of the form
    // that it ends: where that has changes, the user is asked first, and so before go().
    Q_INVOKABLE void leave(int key);

    // Ends the program, but for such a form. Returns whether the user isn't asked.
    Q_INVOKABLE bool quit();

    // Whether somebody has changed something on this page or dialog that isn't saved yet.
    Q_INVOKABLE void setChanged(int key, bool hasChanges);

    // The user has been asked: what would have ended the form goes on.
    Q_INVOKABLE void dropChanges();

    // What a phone's back key does: closes what is on top, and asks before it leaves the program.
    Q_INVOKABLE void back();

    // Whether a page or dialog of the named route is open, wherever it lies.
    Q_INVOKABLE bool isOpen(const QString& name) const;

    Q_INVOKABLE void openChat(const Interlocutor& interlocutor, const QString& conversationId = {},
        const QString& messageId = {});
    Q_INVOKABLE void openConversationsPage();

    // Only in the environment "test".
    Q_INVOKABLE void openDeveloperMenu();

    // Follows a link from outside the program, which can name anything.
    Q_INVOKABLE void openLink(const QString& path);

Q_SIGNALS:
    void stateChanged();

    // What was open already has been opened once more, by a link or a second press.
    void openedAgain(int key);

    // The last page of the named route is closed, which its view can't tell: that also goes while
    // others cover it.
    void pageClosed(const QString& name);

private:
    RoutedPage numbered(RoutedPage page);
    std::optional<QString> redirectFor(const QString& path) const;
    void moveTo(OpenPages next);
    void change(const std::function<void(OpenPages&)>& change);
    void show(OpenPages next);
    void showNow();
    void tellClosedPages();

    std::vector<Route> m_routes;
    std::shared_ptr<QVClient> m_client;
    std::function<bool()> m_isAutoSignInEnabled;
    std::shared_ptr<RouterLocationHolder> m_location;

    int m_lastKey = 0;
    NavigationGuard m_guard;
    OpenPages m_open;
    bool m_isShowPending = false;
    QTimer m_leaving; // runs while what was seen fades out

    PageFrames m_frames;
    QSet<QString> m_openNames; // as they were told last
    RoutedPagesModel m_rootPages;
    RoutedPagesModel m_signedInPages;
    RoutedPagesModel m_navigationBarPages;
    RoutedPagesModel m_homePages;
    RoutedPagesModel m_dialogs;
    Subscription m_authentication;
};
