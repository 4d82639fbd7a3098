#pragma once

#include <QAccessibleInterface>
#include <QQuickWindow>
#include <QTemporaryDir>

#include <functional>

// Runs the whole program and uses it through its accessibility interface. The program gets a
// temporary home folder and no desktop services.
class ProgramUnderTest {
public:
    using Use = std::function<void(ProgramUnderTest&)>;

    ProgramUnderTest();

    // Starts the program, ends it after `use` and returns its exit code.
    int run(const QStringList& arguments, Use use);

    // Waits until an item has this name.
    bool shows(const QString& name);
    bool showsNow(const QString& name) const { return find(name) != nullptr; }
    // If several items have the name, uses the one in the topmost dialog, or else the first one.
    // The item's description can be added to the name: "Manage groups, Office".
    void press(const QString& name);
    void tick(const QString& row); // a row of a tree
    void rest() const; // until all animations have ended

    // Opens the signed-in user's menu, which is named after the user.
    void openUserMenu();
    void type(const QString& text);
    void typeInto(const QString& field, const QString& text);

    QQuickWindow* window() const;

    const QTemporaryDir home;

private:
    QAccessibleInterface* find(const QString& name) const;
    QAccessibleInterface* findOnTop(const QString& name) const;
};
