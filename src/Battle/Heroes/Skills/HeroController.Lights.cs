namespace Varno.Battle;

/// <summary>
/// A light for each skill that has none: neither its row nor its class shows anything when it acts. It is a common one, by the way in which the skill is done,
/// in the hero's colours; a line such as act_throw_marl gives it a shape.
/// </summary>
public abstract partial class HeroController
{
    private enum Way { Throw, Blow, Around, Rush, Call }

    private readonly string[] _lights = new string[Enum.GetValues<Way>().Length];
    private (Way Way, Vector3 At, bool Points)? _light;
    private bool _isLit;

    internal string OwnName => field ??= GetType().Name.ToLowerInvariant();

    private void PrepareLights()
    {
        foreach (Way way in Enum.GetValues<Way>()) FxManager.Instance.PreloadFx(_lights[(int)way] = $"act_{way.ToString().ToLowerInvariant()}_{OwnName}");
    }

    /// <summary>The first act of a skill. His class may still show something in this tick.</summary>
    private void Light(Way way, SKILL_TABLE row, Vector3 at, bool points = false)
    {
        if (_isLit) return;
        _isLit = true;
        if (row.s_USE_FX is "" or "null") _light = (way, at, points);
    }

    private void ShowLight()
    {
        if (_light is not var (way, at, points)) return;
        _light = null;
        if (points) Play360ShootEft(_lights[(int)way], at);
        else Effect(_lights[(int)way], at);
    }

    /// <summary>His class shows something of its own, or will.</summary>
    protected void ShowsItself() => (_light, _isLit) = (null, true);
}
