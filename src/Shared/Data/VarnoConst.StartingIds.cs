namespace Varno.Shared;

/// <summary>Starting ids.</summary>
public static partial class VarnoConst
{
    /// <summary>Character id of the starting character.</summary>
    public static int INITIAL_CHARA_ID { get; set; }
    public static int INITIAL_HEAD_ID { get; set; }
}
