namespace Varno.Battle;

/// <summary>The ways in which skills are done.</summary>
internal enum Act { Throw, Blow, Around, Rush, Call }

/// <summary>
/// A light for each skill that has none: neither its row nor its class shows anything when it acts. It is a common one, by the way in which the skill is done,
/// in the hero's colours; a line such as act_throw_marl gives it a shape.
/// </summary>
internal sealed class SkillLight
{
    private readonly VarnoCharacter _hero;
    private readonly string[] _effects;
    private (Act Act, Vector3 At, bool Points)? _next;
    private bool _isOver;

    public SkillLight(VarnoCharacter hero, string name)
    {
        _hero = hero;
        _effects = [.. from act in Enum.GetNames<Act>() select $"act_{act.ToLowerInvariant()}_{name}"];
        foreach (string effect in _effects) FxManager.Instance.PreloadFx(effect);
    }

    /// <summary>Another skill begins.</summary>
    public void Begin() => _isOver = false;

    /// <summary>The first act of a skill. His class may still show something in this tick.</summary>
    /// <param name="points">Along his line of fire.</param>
    public void Ready(Act act, SKILL_TABLE row, Vector3 at, bool points = false)
    {
        if (_isOver) return;
        _isOver = true;
        if (row.s_USE_FX is "" or "null") _next = (act, at, points);
    }

    public void Show()
    {
        if (_next is not var (act, at, points)) return;
        _next = null;
        FxManager.Instance.Play(_effects[(int)act], at, points ? HeroLooks.Along(_hero.ShootDirection) : HeroLooks.Facing(_hero));
    }

    /// <summary>His class shows something of its own, or will.</summary>
    public void GiveWay() => (_next, _isOver) = (null, true);
}
