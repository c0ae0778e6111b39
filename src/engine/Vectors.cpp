#include "engine/Vectors.h"

#include "engine/Numbers.h"

float Vector3::Angle(Vector3 a, Vector3 b)
{
    // Unlike an arc cosine this stays exact for directions that are nearly the same.
    return std::atan2(Cross(a, b).Length(), Dot(a, b)) * Numbers::DEGREES;
}
