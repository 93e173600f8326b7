namespace Varno.Battle;

/// <summary>Scenery that can be hit. All parts of one thing share its strength.</summary>
public sealed class StageHurtObj : Component
{
    private const int PlayersCant = 1, FoesCant = 2;

    internal Breakable? Whole;

    /// <summary>At least 1: hits are measured by it.</summary>
    public int nMaxHP => Whole?.Most ?? 1;

    public bool IsCanAtk(StageObjBase? attacker, SKILL_TABLE skill) => Whole is { } whole && whole.Allows(skill.n_ID) &&
        !(attacker is VarnoCharacter && (whole.Refuses & PlayersCant) != 0) && !(attacker is EnemyControllerBase && (whole.Refuses & FoesCant) != 0);

    /// <summary>What is left of it.</summary>
    public int Hurt(int damage, Vector3 direction, int skillId, StageObjBase? shooter) => Whole?.Hurt(damage, skillId, shooter) ?? 0;

    /// <summary>Whatever it can bear.</summary>
    public void BrkoenAll() => Whole?.Break(null);
}
