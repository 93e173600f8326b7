namespace Varno.Content.Bosses;

/// <summary>Harl with three turns of chain: the same, and farther. Only his plainest form leaves the bucket at home.</summary>
public sealed class BS074_Controller : BS034_Controller
{
    protected override bool IsShort => AiState == AI_STATE.mob_001;
    protected override bool EndsStage => !IsShort;
}
