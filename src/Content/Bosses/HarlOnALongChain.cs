namespace Varno.Content.Bosses;

/// <summary>Harl with three turns of chain: the same, and farther.</summary>
public sealed class HarlOnALongChain : Harl
{
    protected override bool HasNoBucket => AiState == AI_STATE.mob_001;
}
