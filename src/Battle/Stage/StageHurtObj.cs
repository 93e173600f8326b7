namespace Varno.Battle;

/// <summary>Scenery that can be hit.</summary>
public sealed class StageHurtObj : Component
{
    /// <summary>At least 1: hits are measured by it.</summary>
    public int nMaxHP = 1;

    /// <summary>What it is a part of.</summary>
    internal Breakable? Whole { get; set; }

    public bool IsCanAtk(StageObjBase? attacker, SKILL_TABLE skill) => Whole?.IsHurtBy(attacker, skill.n_ID) ?? true;
    /// <summary>Tells what is left.</summary>
    public int Hurt(int damage, Vector3 direction, int skillId, StageObjBase? shooter) => Whole?.Hurt(damage, skillId, shooter) ?? 0;
    /// <summary>Breaks the whole thing at once, however much it bears.</summary>
    public void BrokenAll() => Whole?.Smash();
}
