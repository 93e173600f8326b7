namespace Varno.AssetBuilder;

/// <summary>One foe of a fight: who, at which letter, and how many seconds after its wave has begun.</summary>
internal sealed record StageWaveFoe(StageLine Line, string Foe, char Place, float Second)
{
    /// <summary>What a line "wave FOE PLACE SECOND, ..." calls.</summary>
    public static IEnumerable<StageWaveFoe> Of(StageLine wave) =>
        wave.Parts(1).Select(p => p[1].Length == 1 ? new StageWaveFoe(p, p[0], p[1][0], p.Get(2, 0)) : throw p.Fault(1, "a foe comes from a letter of the picture"));
}
