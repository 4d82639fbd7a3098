#pragma once

#include "core/database/sql_value.h"
#include "core/domain/interlocutor.h"
#include "core/domain/peek_type.h"

// Stored as the enumerator's name.
template <>
struct SqlType<PeekType> {
    static constexpr auto declaration = "TEXT";
    static SqlValue toSql(PeekType value);
    static PeekType fromSql(const SqlValue& value);
};

// Stored as {"id":"123","type":1}. The text is used as a key, so it must always be the same for an
// interlocutor.
template <>
struct SqlType<Interlocutor> {
    static constexpr auto declaration = "TEXT";
    static SqlValue toSql(const Interlocutor& value);
    static Interlocutor fromSql(const SqlValue& value);
};
