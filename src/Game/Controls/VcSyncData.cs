namespace Varno.Game.Controls;

/// <summary>A buff as it travels between players.</summary>
public class BuffRecord
{
    public int nBuffID;
    /// <summary>How often it counts; of a shield what is left of it, of poison what it takes each time, of a ward how often it holds.</summary>
    public int nStack;
    /// <summary>A shield when it is whole, or the skill that hurts more.</summary>
    public int nOtherParam1;
    /// <summary>Seconds left; it ends at 0.</summary>
    public float fDuration;
    /// <summary>Who added it.</summary>
    public string sPlayerID = "";

    public void PartialWrite(BinaryWriter writer)
    {
        writer.Write(nBuffID);
        writer.Write(nStack);
        writer.WriteExFloat(fDuration);
        writer.Write(nOtherParam1);
        writer.WriteExString(sPlayerID);
    }

    public void PartialRead(BinaryReader reader) =>
        (nBuffID, nStack, fDuration, nOtherParam1, sPlayerID) = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadExFloat(), reader.ReadInt32(), reader.ReadExString());
}

/// <summary>What input alone doesn't tell about a hero: timers, magazines, the weapon in hand, buffs. It closes the record of every tick.</summary>
public sealed class VcSyncData
{
    /// <summary>The timers in their order: of the two weapons, then of the two skills, each first the charge and then the last use.</summary>
    public enum SlotTimer { Weapon1Charge, Weapon1LastUse, Weapon2Charge, Weapon2LastUse, Skill1Charge, Skill1LastUse, Skill2Charge, Skill2LastUse, Count }
    /// <summary>The numbers in their order.</summary>
    public enum Number { Weapon1Magazine, Weapon2Magazine, Skill1Magazine, Skill2Magazine, CurrentWeapon, Measure, Count }

    // Each entry has a bit of the mask.
    private const int FirstNumber = 1 << 10, Target = 1 << 20, Buffs = 1 << 25;

    /// <summary>May be the very timers of the hero's slots.</summary>
    public readonly UpdateTimer[] Timers = new UpdateTimer[(int)SlotTimer.Count];
    public readonly int[] Numbers = new int[(int)Number.Count];
    /// <summary>Whom the hero aims at; an empty text for nobody.</summary>
    public string sTargetID = "";
    /// <summary>May be the hero's own list.</summary>
    public IReadOnlyList<BuffRecord> listPerBuff = [];

    public VcSyncData()
    {
        for (int i = 0; i < Timers.Length; i++) Timers[i] = new();
    }

    /// <summary>What another snapshot has that this one has not. The buffs always go along.</summary>
    public int MakeRuntimeDiff(VcSyncData other)
    {
        int mask = Buffs;
        for (int i = 0; i < Timers.Length; i++)
            if (Timers[i] != other.Timers[i]) mask |= 1 << i;
        for (int i = 0; i < Numbers.Length; i++)
            if (Numbers[i] != other.Numbers[i]) mask |= FirstNumber << i;
        return sTargetID == other.sTargetID ? mask : mask | Target;
    }

    public void RecordByRuntimeDiff(BinaryWriter writer, int mask)
    {
        writer.Write(mask);
        for (int i = 0; i < Timers.Length; i++)
            if ((mask & 1 << i) != 0) Timers[i].Write(writer);
        for (int i = 0; i < Numbers.Length; i++)
            if ((mask & FirstNumber << i) != 0) writer.Write(Numbers[i]);
        if ((mask & Target) != 0) writer.WriteExString(sTargetID);
        if ((mask & Buffs) == 0) return;
        // More than the count can tell stay at home.
        int count = Math.Min(listPerBuff.Count, byte.MaxValue);
        writer.Write((byte)count);
        for (int i = 0; i < count; i++) listPerBuff[i].PartialWrite(writer);
    }

    public void CombineRuntimeDiff(BinaryReader reader)
    {
        int mask = reader.ReadInt32();
        for (int i = 0; i < Timers.Length; i++)
            if ((mask & 1 << i) != 0) Timers[i].Read(reader);
        for (int i = 0; i < Numbers.Length; i++)
            if ((mask & FirstNumber << i) != 0) Numbers[i] = reader.ReadInt32();
        if ((mask & Target) != 0) sTargetID = reader.ReadExString();
        if ((mask & Buffs) == 0) return;
        var buffs = new BuffRecord[reader.ReadByte()];
        for (int i = 0; i < buffs.Length; i++) (buffs[i] = new()).PartialRead(reader);
        listPerBuff = buffs;
    }

    /// <summary>Takes another snapshot over, with timers that stand at 0: a timer that a record doesn't name stands there on both sides.</summary>
    public void TakeOver(VcSyncData? other)
    {
        for (int i = 0; i < Timers.Length; i++)
        {
            Timers[i].TimerStop();
            Timers[i].SetTime(0);
        }
        if (other is null) return;
        other.Numbers.CopyTo(Numbers, 0);
        (sTargetID, listPerBuff) = (other.sTargetID, other.listPerBuff);
    }
}
