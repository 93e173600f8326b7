/*
 * Keeps enhancement by slot apart from the owned pieces, so a piece's record does not show its
 * slot's level.
 */
namespace Varno.Shared;

public class NetPlayerEquipInfo : NetData
{
    public sbyte Slot;
    public short EnhanceLv;
}

public class NetEquipmentInfo : NetData
{
    public int EquipmentID;
    public int EquipItemID;
    public sbyte Equip;
    public int DefParam;
    public int HpParam;
    public int LukParam;
}
