/*
 * Tests and grows axis-aligned boxes, and builds, multiplies, applies and inverts 4 x 4 matrices.
 * Boxes are kept as centre and half size, so growing one goes by way of its corners. Matrices
 * multiply column vectors, so in a * b the right one acts first.
 */
#include "engine/Geometry.h"

#include "engine/Numbers.h"

bool Bounds::Contains(Vector3 p) const
{
    const Vector3 way = p - center;
    return std::fabs(way.x) <= extents.x && std::fabs(way.y) <= extents.y && std::fabs(way.z) <= extents.z;
}

bool Bounds::Intersects(const Bounds& b) const
{
    // Two boxes meet if the centre of one lies in the other, grown by the first one's extents.
    // With centres 0 and 3 and extents 1 and 2 they just touch, which counts.
    return Bounds{center, extents + b.extents}.Contains(b.center);
}

void Bounds::Encapsulate(Vector3 p)
{
    Encapsulate(Bounds{p, {}});
}

void Bounds::Encapsulate(const Bounds& b)
{
    // A box from -1 to 1 that takes in 3 gets centre 1 and extents 2.
    const Vector3 min = Min();
    const Vector3 max = Max();
    const Vector3 otherMin = b.Min();
    const Vector3 otherMax = b.Max();
    *this = FromMinMax({std::min(min.x, otherMin.x), std::min(min.y, otherMin.y), std::min(min.z, otherMin.z)},
                       {std::max(max.x, otherMax.x), std::max(max.y, otherMax.y), std::max(max.z, otherMax.z)});
}

Matrix4 Matrix4::Placement(Vector3 position, Quaternion rotation, Vector3 scale)
{
    // The columns are the images of the three axes, scaled before they are turned; the position
    // follows as the fourth.
    const Vector3 x = rotation * Vector3(scale.x, 0, 0);
    const Vector3 y = rotation * Vector3(0, scale.y, 0);
    const Vector3 z = rotation * Vector3(0, 0, scale.z);
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane)
{
    // The 1 in the third column copies z into the divisor, which makes far things small. With
    // planes at 1 and 3, z = 1 gives (2 - 3) / 1 = -1 and z = 3 gives (6 - 3) / 3 = 1.
    const float zoom = 1.0f / std::tan(verticalDegrees * Numbers::RADIANS / 2.0f);
    const float depth = farPlane - nearPlane;
    return {{zoom / aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (farPlane + nearPlane) / depth, 1, 0, 0,
             -2.0f * farPlane * nearPlane / depth, 0}};
}

Matrix4 Matrix4::Orthographic(float halfHeight, float aspect, float nearPlane, float farPlane)
{
    // The divisor stays 1, so distance doesn't change the size. With planes at 1 and 3, depth
    // becomes z - 2.
    const float depth = farPlane - nearPlane;
    return {{1.0f / (halfHeight * aspect), 0, 0, 0, 0, 1.0f / halfHeight, 0, 0, 0, 0, 2.0f / depth, 0, 0, 0,
             -(farPlane + nearPlane) / depth, 1}};
}

Matrix4 Matrix4::operator*(const Matrix4& b) const
{
    Matrix4 product;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0.0f;
            for (int i = 0; i < 4; ++i)
                sum += (*this)(row, i) * b(i, column);
            product(row, column) = sum;
        }
    return product;
}

Vector3 Matrix4::Project(Vector3 p) const
{
    // Under a perspective the divisor is z: 0 beside the eye gives no finite point, and a negative
    // one behind it mirrors the point.
    return Point(p) / (m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15]);
}

Vector3 Matrix4::Point(Vector3 p) const
{
    return Direction(p) + Vector3(m[12], m[13], m[14]);
}

Vector3 Matrix4::Direction(Vector3 d) const
{
    // Leaves out the fourth column, since moving a thing doesn't change its directions.
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Matrix4 Matrix4::Inverse() const
{
    // Cofactors from the determinants of two columns each. In doubles, since a projection's terms differ by many digits
    // and tiny scales have tinier determinants.
    const auto pair = [this](int a, int b, int row, int otherRow) {
        return double(m[a * 4 + row]) * m[b * 4 + otherRow] - double(m[b * 4 + row]) * m[a * 4 + otherRow];
    };
    double cofactors[16];
    double determinant = 0.0;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            int c[3], r[3];
            for (int i = 0; i < 3; ++i) {
                // Skips the row and column of the cofactor: for column 1 these are 0, 2 and 3.
                c[i] = i < column ? i : i + 1;
                r[i] = i < row ? i : i + 1;
            }
            const double minor = m[c[0] * 4 + r[0]] * pair(c[1], c[2], r[1], r[2]) -
                                 m[c[0] * 4 + r[1]] * pair(c[1], c[2], r[0], r[2]) +
                                 m[c[0] * 4 + r[2]] * pair(c[1], c[2], r[0], r[1]);
            const double cofactor = (row + column) % 2 ? -minor : minor;
            cofactors[row * 4 + column] = cofactor; // transposed
            // Expands along the first column, whose entries are m[0] to m[3].
            if (column == 0)
                determinant += m[row] * cofactor;
        }
    Matrix4 inverse;
    for (int i = 0; i < 16; ++i)
        inverse.m[i] = determinant == 0.0 ? 0.0f : float(cofactors[i] / determinant);
    return inverse;
}
