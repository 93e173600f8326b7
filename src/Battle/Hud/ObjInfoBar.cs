namespace Varno.Battle;

/// <summary>Name and health over a fighter.</summary>
public partial class ObjInfoBar : PoolBaseObject
{
    public void SetPlayBar(int nMaxHp, int nNowHP, string name, int nLV, int barColor) => Later.Call();
    public void SetEnemyBar(int nMaxHp, int nNowHP, string name) => Later.Call();
    public void HurtCB(StageObjBase sob) => Later.Call();
    public void UpdateBuffCB(PerBuffManager buffs) => Later.Call();
    /// <summary>Hangs it at a place of its parent, without buffs.</summary>
    public void InitBuff(Vector3 place) => Later.Call();
}
