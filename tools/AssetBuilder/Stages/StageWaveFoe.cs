namespace Varno.AssetBuilder;

/// <summary>One foe of a fight: who, at which letter, how many seconds after its wave has begun, and from which word on the line says more of it.</summary>
internal sealed record StageWaveFoe(StageLine Line, string Foe, char Place, float Second, int More)
{
    /// <summary>What a line "wave FOE PLACE SECOND drops ITEM, ..." calls. "from" is the word after the first.</summary>
    public static IEnumerable<StageWaveFoe> Of(StageLine wave, int from = 1) => wave.Parts(from).Select(static part =>
    {
        if (part[1].Length != 1) throw part.Fault(1, "a foe comes from a letter of the picture");
        bool waits = TextLine.TryNumber(part[2], out float second);
        return new StageWaveFoe(part, part[0], part[1][0], second, waits ? 3 : 2);
    });
}
