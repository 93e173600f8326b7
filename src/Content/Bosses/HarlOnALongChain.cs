namespace Varno.Content.Bosses;

/// <summary>BS074. Harl with three turns of chain: the same, and farther. Only his plainest form leaves the bucket at home.</summary>
public sealed class HarlOnALongChain : Harl
{
    protected override bool IsShort => AiState == AI_STATE.mob_001;
}
