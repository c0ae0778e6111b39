#include "animation2d/PathWalk.h"

PathWalk::PathWalk(std::vector<Vector2> points) : m_Points(std::move(points)), m_Lengths(m_Points.size())
{
    for (size_t i = 1; i < m_Points.size(); ++i)
        m_Lengths[i] = m_Lengths[i - 1] + Vector2::Distance(m_Points[i - 1], m_Points[i]);
}

Vector2 PathWalk::At(float distance)
{
    while (m_Next + 1 < m_Points.size() && m_Lengths[m_Next] < distance)
        ++m_Next;
    if (m_Next == 0)
        return m_Points.front();
    const float rest = m_Lengths[m_Next] - distance;
    return Vector2::Mix(m_Points[m_Next], m_Points[m_Next - 1], rest / (m_Lengths[m_Next] - m_Lengths[m_Next - 1]));
}
