#pragma once

#include "core/async/race.h"

#include <QStringList>
#include <QVariantMap>

#ifndef Q_MOC_RUN
#include <expected>
#endif

// What the user did in the desktop's dialog: chose a file, or none.
using ChosenFile = std::optional<QString>;

struct NoFileDialog { };

// Which files can be chosen; all of them when it names none.
struct FileFilter {
    QString name; // for the user
    QStringList types; // such as "image/png"
};

// Lets the user choose a file in the desktop's own dialog, if there is one. Whoever gives the
// answer before the user closes it.
Task<std::expected<ChosenFile, NoFileDialog>> chooseFileOnDesktop(
    QString title, FileFilter filter, Promise<ChosenFile> answer);

// Whether the desktop keeps that dialog above the window. Elsewhere a click on the window hides it.
bool isFileDialogKeptAbove();

// The answer to one question to the desktop's portal, which comes later and by a signal.
class PortalAnswer : public QObject {
    Q_OBJECT

public:
    // Listens at the place where the answer will come.
    PortalAnswer(const QString& place, Promise<ChosenFile> answer);

private Q_SLOTS:
    void finish(uint outcome, const QVariantMap& results);

private:
    const Promise<ChosenFile> m_answer;
};
