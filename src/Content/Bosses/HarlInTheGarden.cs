namespace Varno.Content.Bosses;

/// <summary>BS055. Harl as a garden well: smaller, and nobody's last fight.</summary>
public sealed class HarlInTheGarden : Harl
{
    protected override bool EndsStage => false;
}
