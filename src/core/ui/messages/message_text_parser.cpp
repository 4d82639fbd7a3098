#include "core/ui/messages/message_text_parser.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

using namespace Qt::StringLiterals;

static QRegularExpression addressPattern(const QString& beginning, const QString& morePathLetters)
{
    static const QString host = uR"([-a-zA-Z0-9@:%._+~#=]{2,256}\.[a-z]{2,6}\b)"_s;
    static const QString path = uR"([-a-zA-Z0-9@:%_+.()~#?&/=%1]*)"_s;
    return QRegularExpression(beginning + host + path.arg(morePathLetters));
}

static const QString scheme = uR"((?:https?|ftps?|sftp)://(?:www\.)?)"_s;

// Words in brackets, known or not, and the codes that are none. Longer ones come first.
static QRegularExpression codePattern()
{
    const QString word = uR"(<[\w!śźćżąęłóń]+>|<\w+\?>)"_s;
    const QRegularExpression wordPattern(QRegularExpression::anchoredPattern(word));
    QStringList codes;
    for (const Emoticon& emoticon : allEmoticons()) {
        if (!wordPattern.match(emoticon.code.toString()).hasMatch())
            codes.append(QRegularExpression::escape(emoticon.code)
                + (emoticon.code == u":/" ? u"(?!/)"_s : QString())); // not in "http://"
    }
    std::ranges::sort(codes, std::greater(), &QString::size);
    return QRegularExpression(codes.join(u'|') + u'|' + word);
}

using Parts = std::vector<MessageTextPart>;
using Match = QRegularExpressionMatch;

// Where a link's text begins with "www.", the address that it opens has a beginning of its own.
static void appendLinks(Parts& parts, QStringView text, const QRegularExpression& pattern,
    const QString& beginning, const auto& appendOther)
{
    qsizetype end = 0;
    for (auto matches = pattern.globalMatch(text); matches.hasNext();) {
        const Match match = matches.next();
        appendOther(text.sliced(end, match.capturedStart() - end));
        parts.push_back({match.capturedView(), nullptr, beginning + match.captured()});
        end = match.capturedEnd();
    }
    appendOther(text.sliced(end));
}

static void appendText(Parts& parts, QStringView text, MessageLinks links)
{
    static const QRegularExpression withScheme = addressPattern(scheme, u"!"_s);
    static const QRegularExpression withoutScheme = addressPattern(uR"(www\.)"_s, {});

    const auto appendPlain = [&](QStringView plain) {
        if (!plain.isEmpty())
            parts.push_back({plain});
    };
    if (links == MessageLinks::ignored)
        return appendPlain(text);
    appendLinks(parts, text, withScheme, {}, [&](QStringView rest) {
        appendLinks(parts, rest, withoutScheme, u"https://"_s, appendPlain);
    });
}

Parts parseMessageText(QStringView text, MessageLinks links)
{
    static const QRegularExpression addressPart = addressPattern(scheme, {});
    static const QRegularExpression code = codePattern();

    Parts parts;
    qsizetype end = 0;
    int pictures = 0;
    auto addresses = addressPart.globalMatch(text);
    for (auto codes = code.globalMatch(text); codes.hasNext() && pictures < maximumPictures;) {
        const Match match = codes.next();
        while (addresses.hasNext() && addresses.peekNext().capturedEnd() < match.capturedEnd())
            addresses.next();
        const bool isInAddress
            = addresses.hasNext() && addresses.peekNext().capturedStart() <= match.capturedStart();
        const Emoticon* emoticon = findEmoticon(match.capturedView());
        if (isInAddress || !emoticon)
            continue;
        appendText(parts, text.sliced(end, match.capturedStart() - end), links);
        parts.push_back({match.capturedView(), emoticon});
        end = match.capturedEnd();
        ++pictures;
    }
    appendText(parts, text.sliced(end), links);
    return parts;
}
