namespace Varno.Shared;

/// <summary>Wire data: player equip.</summary>
public class NetPlayerEquipInfo : NetData
{
    public sbyte Slot;
    public short EnhanceLv;
}

/// <summary>Wire data: equipment.</summary>
public class NetEquipmentInfo : NetData
{
    public int EquipmentID;
    public int EquipItemID;
    public sbyte Equip;
    public int DefParam;
    public int HpParam;
    public int LukParam;
}
