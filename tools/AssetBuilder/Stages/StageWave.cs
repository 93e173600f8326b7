namespace Varno.AssetBuilder;

/// <summary>One foe of a fight: who, at which letter, how many seconds after its wave has begun, and perhaps what it leaves behind.</summary>
internal sealed record StageWaveFoe(StageLine Line, string Foe, char Place, float Second)
{
    private const string Leaves = "drops", Named = "as";

    /// <summary>The word that names what it leaves behind; 0 when it leaves nothing.</summary>
    public int Gift => Array.IndexOf(Line.Words, Leaves) + 1;

    /// <summary>The number by which scripts know it.</summary>
    public int Name => (int)Line.After(Named, 0);

    /// <summary>What a line "wave FOE PLACE SECOND drops ITEM, ..." calls. "from" is the word after the first.</summary>
    public static IEnumerable<StageWaveFoe> Of(StageLine wave, int from = 1) =>
        wave.Parts(from).Select(p => p[1].Length == 1 ? new StageWaveFoe(p, p[0], p[1][0], p[2] is Leaves or Named ? 0 : p.Get(2, 0)) : throw p.Fault(1, "a foe comes from a letter of the picture"));
}
