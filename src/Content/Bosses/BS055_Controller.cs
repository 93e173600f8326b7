namespace Varno.Content.Bosses;

/// <summary>Harl as a garden well: smaller, and nobody's last fight.</summary>
public sealed class BS055_Controller : BS034_Controller
{
    protected override bool EndsStage => false;
}
