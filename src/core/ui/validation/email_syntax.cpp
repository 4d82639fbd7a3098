/*
 * Splits an address at its last @ and checks both halves with regular expressions, while
 * QHostAddress has the final say on IPv6 literals. The domain may be a name or an address in
 * brackets.
 */
#include "core/ui/validation/email_syntax.h"

#include <QHostAddress>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

static bool matches(const QString& pattern, const QString& text)
{
    return QRegularExpression(QRegularExpression::anchoredPattern(pattern)).match(text).hasMatch();
}

static bool isLocalPart(const QString& text)
{
    static const QString atom = uR"([A-Za-z0-9!#$%&'*+\-/=?^_`{|}~]+)"_s;
    static const QString quoted = uR"("([ !#-\[\]-~]|\\[ -~])*")"_s;
    // Dots may only stand between atoms: a.b passes, .a and a..b don't.
    return text.size() <= 64 && matches(uR"(%1(\.%1)*|%2)"_s.arg(atom, quoted), text);
}

static bool isDomain(const QString& text)
{
    static const QString label = uR"([A-Za-z0-9]([A-Za-z0-9\-]{0,61}[A-Za-z0-9])?)"_s;
    // Needs at least one dot, and the last label must not be all digits: a.b1 passes, a.12
    // doesn't.
    return matches(uR"((%1\.)+(?!\d+$)%1)"_s.arg(label), text);
}

// An IPv4 or IPv6 address between square brackets.
static bool isAddressLiteral(const QString& text)
{
    if (!text.startsWith(u'[') || !text.endsWith(u']'))
        return false;
    const QString address = text.mid(1, text.size() - 2);
    static const QString ipv6Tag = u"ipv6:"_s;
    if (address.startsWith(ipv6Tag, Qt::CaseInsensitive)) {
        const QString ipv6 = address.mid(ipv6Tag.size());
        // The character check is needed because QHostAddress also accepts a scope after a %.
        return matches(u"[0-9A-Fa-f:.]+"_s, ipv6)
            && QHostAddress(ipv6).protocol() == QHostAddress::IPv6Protocol;
    }
    // Matches 0 to 255 without leading zeros, so 7 passes and 07 doesn't.
    static const QString number = u"(25[0-5]|2[0-4][0-9]|1[0-9]{2}|[1-9]?[0-9])"_s;
    return matches(uR"((%1\.){3}%1)"_s.arg(number), address);
}

bool isEmailAddress(const QString& text)
{
    // Searches from the end, since a quoted local part may contain an @ itself.
    const qsizetype at = text.lastIndexOf(u'@');
    if (at < 0 || text.size() >= 255)
        return false;
    const QString domain = text.mid(at + 1);
    return isLocalPart(text.left(at)) && (isDomain(domain) || isAddressLiteral(domain));
}
