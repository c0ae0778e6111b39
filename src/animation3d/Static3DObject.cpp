#include "animation3d/Static3DObject.h"

#include "engine/SceneObject.h"
#include "view3d/Board3DManager.h"

void Static3DObject::SetFrame(int frame)
{
    const AnimatedPlayerFrameModel& model = *objectView.lock()->m_FrameList.at(size_t(frame));
    const Vector3 place = Board3DManager::Convert2DPoint(model.m_Position, false, false);
    Object()->SetPosition({place.x, Object()->Position().y, place.z});
    Object()->SetActive(model.m_InField);
}
