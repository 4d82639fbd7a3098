#pragma once

#include <QAccessibleInterface>
#include <QQuickWindow>
#include <QTemporaryDir>

#include <functional>

// The whole program, used through what it tells a screen reader. Its home folder is new and its
// own, and it finds no desktop services.
class ProgramUnderTest {
public:
    using Use = std::function<void(ProgramUnderTest&)>;

    ProgramUnderTest();

    // Starts the program, ends it after `use` and returns its exit code.
    int run(const QStringList& arguments, Use use);

    // What is to come is waited for.
    bool shows(const QString& name);
    bool showsNow(const QString& name) const { return find(name) != nullptr; }
    // Where several have the name, the one in the dialog on top counts, or the first. Some also
    // need their description: "Manage groups, Office".
    void press(const QString& name);
    void tick(const QString& row); // of a tree
    void rest() const; // until nothing moves any more

    // Opens the menu of whoever is signed in, which has their name.
    void openUserMenu();
    void type(const QString& text);
    void typeInto(const QString& field, const QString& text);

    QQuickWindow* window() const;

    const QTemporaryDir home;

private:
    QAccessibleInterface* find(const QString& name) const;
    QAccessibleInterface* findOnTop(const QString& name) const;
};
