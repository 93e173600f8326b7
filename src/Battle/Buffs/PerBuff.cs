namespace Varno.Battle;

/// <summary>One buff of a fighter: a row of the table at work.</summary>
public sealed class PerBuff
{
    /// <summary>The table's row, shared; a marker, whose id is negative, has one of its own.</summary>
    public CONDITION_TABLE refCTable = null!;
    public int nBuffID, nStack, nOtherParam1;
    /// <summary>Seconds left; it ends at 0.</summary>
    public float fDuration;
    /// <summary>Who added it.</summary>
    public string sPlayerID = "";
}
