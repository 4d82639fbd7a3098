#pragma once

#include <QtGlobal>

// The services use these numbers.
enum class Gender { other, woman, man };

constexpr Gender genderOf(qint64 number)
{
    return number == 1 ? Gender::woman : number == 2 ? Gender::man : Gender::other;
}
