#pragma once

#include <QtGlobal>

// The numbers are those of the services.
enum class Gender { other, woman, man };

constexpr Gender genderOf(qint64 number)
{
    return number == 1 ? Gender::woman : number == 2 ? Gender::man : Gender::other;
}
