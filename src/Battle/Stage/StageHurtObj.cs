namespace Varno.Battle;

/// <summary>Scenery that can be hit.</summary>
public sealed class StageHurtObj : Component
{
    public int nMaxHP;

    /// <summary>What it is a part of.</summary>
    internal Breakable? Whole { get; set; }

    public bool IsCanAtk(StageObjBase? attacker, SKILL_TABLE skill) => Whole?.IsHurtBy(attacker, skill.n_ID) ?? true;
    /// <summary>Tells what is left.</summary>
    public int Hurt(int damage, Vector3 direction, int skillId, StageObjBase? shooter) => Whole?.Hurt(damage, skillId, shooter) ?? 0;
    /// <summary>Breaks the whole thing at once, however much it bears.</summary>
    public void BrkoenAll() => Whole?.Smash();
}
