namespace Varno.Battle;

/// <summary>Scenery that can be hit.</summary>
public partial class StageHurtObj : Component
{
    public int nMaxHP;
    public bool IsCanAtk(StageObjBase? attacker, SKILL_TABLE skill) => Later.Call<bool>();
    public int Hurt(int damage, Vector3 direction, int skillId, StageObjBase? shooter) => Later.Call<int>();
    public void BrkoenAll() => Later.Call();
}
