using System.Text.Json.Serialization;

namespace Varno.Battle;

/// <summary>One buff of a fighter: a row of the table at work.</summary>
public sealed class PerBuff
{
    /// <summary>How long an unconfirmed buff's time stands still.</summary>
    private const float LongestHold = 2;

    /// <summary>The table's row, shared; a marker, whose id is negative, has one of its own.</summary>
    [JsonIgnore] public CONDITION_TABLE refCTable = null!;
    public int nBuffID;
    /// <summary>How often it counts; of a shield what is left of it, of poison what it takes each time, of a ward how often it holds.</summary>
    public int nStack;
    /// <summary>A shield when it is whole, or the skill that hurts more.</summary>
    public int nOtherParam1;
    /// <summary>Seconds left; it ends at 0.</summary>
    public float fDuration;
    /// <summary>Who added it.</summary>
    public string sPlayerID = "";

    /// <summary>Seconds since it last did what it does again and again.</summary>
    internal float fLeftTime;

    // On another player's hero this device only guesses; these tell what the hero's own player hasn't confirmed.
    internal bool bWaitNetSyncAdd, bWaitNetSyncStack, bWaitNetSyncTime;
    /// <summary>It is to go, and doesn't count any more.</summary>
    internal bool bWaitNetDel;
    internal float fWaitNetSyncTimeOut = LongestHold;

    [JsonIgnore] public bool IsBuffOk => !bWaitNetDel;
    internal PerBuffManager.BUFF_TYPE Kind => (PerBuffManager.BUFF_TYPE)refCTable.n_EFFECT;
    internal int X => (int)refCTable.f_EFFECT_X;
    internal int Y => (int)refCTable.f_EFFECT_Y;
    internal int Z => (int)refCTable.f_EFFECT_Z;

    internal PerBuff Copy() => (PerBuff)MemberwiseClone();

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
