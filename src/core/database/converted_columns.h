#pragma once

#include "core/database/sql_value.h"
#include "core/domain/interlocutor.h"
#include "core/domain/peek_type.h"

// Stored by name.
template <>
struct SqlType<PeekType> {
    static constexpr auto declaration = "TEXT";
    static SqlValue toSql(PeekType value);
    static PeekType fromSql(const SqlValue& value);
};

// Stored as {"id":"123","type":1}. The text is a key: one interlocutor always gives the same.
template <>
struct SqlType<Interlocutor> {
    static constexpr auto declaration = "TEXT";
    static SqlValue toSql(const Interlocutor& value);
    static Interlocutor fromSql(const SqlValue& value);
};
