#include "userdata/PlantDataInfo.h"

#include "userdata/StoreHelpers.h"

namespace Game {

using namespace StoreHelpers;

// Looks a field up by its id and changes its record in place; an id without a record is ignored,
// so SetAllFields has to come first.
void PlantDataInfo::UnlockAField(int fieldId) {
    if (Field* field = FindBy(Data()._fields, &Field::Id, fieldId)) field->Unlock = true;
}

void PlantDataInfo::FieldPlantCrop(int fieldId, int level) {
    if (Field* field = FindBy(Data()._fields, &Field::Id, fieldId)) field->Level = level;
}

}  // namespace Game
