#pragma once

#include <QStringList>

// A scheme to begin with.
struct SchemeTemplate {
    QString name;
    QStringList groups; // their paths, in their order
};

// In English or in Polish.
const QList<SchemeTemplate>& schemeTemplates(bool inEnglish);

// For those who choose none.
SchemeTemplate plainScheme(bool inEnglish);
