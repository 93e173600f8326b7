namespace Varno.Game;

/// <summary>Opens, finds and joins rooms.</summary>
public sealed partial class VarnoMatchManager
{
    private void OnNTPVPPersonnelMatched(object? res) => Later.Call();
}
