namespace Varno.Game.Weapons;

/// <summary>Cards and who carries them, gear and how good it is, and the weapon rack.</summary>
public sealed partial class EquipHelper
{
    private readonly Dictionary<int, int> dicCharacterEquipSeqID = [];

    /// <summary>Notes anew who carries which card; card screens begin with it.</summary>
    public void ResetCardEquipCharInfo()
    {
        dicCharacterEquipSeqID.Clear();
        foreach (int characterID in Net.dicCharacter.Keys)
            if (Net.dicCharacterCardSlotInfo.TryGetValue(characterID, out Dictionary<int, NetCharacterCardSlotInfo>? slots))
                foreach (NetCharacterCardSlotInfo slot in slots.Values)
                    if (slot.CardSeqID > 0) dicCharacterEquipSeqID.TryAdd(slot.CardSeqID, characterID);
    }

    /// <summary>The hero that carries a card, or 0.</summary>
    public int GetCardEquipCharacterID(int SeqID) => dicCharacterEquipSeqID.GetValueOrDefault(SeqID);

    /// <summary>Grades from 0 to 3 of a piece's defence, HP and luck, and of all three together.</summary>
    public int[] GetEquipRank(NetEquipmentInfo netEquipmentInfo) =>
        Tables.GetEquip(netEquipmentInfo.EquipItemID, out EQUIP_TABLE? row) ? GearGrades.Of(netEquipmentInfo, row) : new int[4];

    /// <summary>What is worn, by body part.</summary>
    public Dictionary<EquipPartType, NetEquipmentInfo> GetDicEquipmentIsEquip()
    {
        var worn = new Dictionary<EquipPartType, NetEquipmentInfo>();
        foreach (NetEquipmentInfo piece in Pieces())
            if (piece.Equip == 1 && Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row)) worn.TryAdd((EquipPartType)row.n_PARTS, piece);
        return worn;
    }

    public List<NetEquipmentInfo> GetListNetEquipmentExceptEquipped() => [.. Pieces().Where(piece => piece.Equip == 0).OrderBy(piece => piece.EquipItemID)];

    private static IEnumerable<NetEquipmentInfo> Pieces() => Net.dicEquip.Values.Select(e => e.netEquipmentInfo).OfType<NetEquipmentInfo>();

    /// <summary>Whether the box of gear is full; what is worn takes no room.</summary>
    public bool IsEquipmentLimitReached() => Pieces().Count(piece => piece.Equip == 0) >= VarnoConst.EQUIP_MAX_SLOT;

    /// <summary>Tells the player when the box is full. Whoever asked gives up what they were about to do.</summary>
    public bool ShowEquipmentLimitReachedDialog()
    {
        bool full = IsEquipmentLimitReached();
        if (full) VarnoGameManager.Instance.ShowConfirmMsg("EQUIP_SLOT_MAX");
        return full;
    }

    /// <summary>The place of a weapon on the weapon rack, or 0.</summary>
    public int GetWeaponBenchSlot(int WeaponID)
    {
        foreach (BenchInfo slot in Net.dicBenchWeaponInfo.Values)
            if (slot.netBenchInfo is { WeaponID: not 0 } place && place.WeaponID == WeaponID) return place.BenchSlot;
        return 0;
    }
}
