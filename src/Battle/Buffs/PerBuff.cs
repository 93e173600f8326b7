using System.Text.Json.Serialization;

namespace Varno.Battle;

/// <summary>One buff of a fighter: a row of the table at work.</summary>
public sealed class PerBuff : BuffRecord
{
    /// <summary>How long an unconfirmed buff's time stands still.</summary>
    private const float LongestHold = 2;

    /// <summary>The table's row, shared; a marker, whose id is negative, has one of its own.</summary>
    [JsonIgnore] public CONDITION_TABLE refCTable = null!;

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

    /// <summary>One that another player tells of; its row is found when it is taken over.</summary>
    internal static PerBuff Of(BuffRecord told) => told as PerBuff ??
        new() { nBuffID = told.nBuffID, nStack = told.nStack, nOtherParam1 = told.nOtherParam1, fDuration = told.fDuration, sPlayerID = told.sPlayerID };
}
