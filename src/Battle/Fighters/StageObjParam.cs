namespace Varno.Battle;

/// <summary>Links a collider to the fighter whose part it is.</summary>
public partial class StageObjParam : Component
{
    public int nSCEID, nEventID, nSubPartID;
    public StageObjBase? tLinkSOB;
    public static EnemyControllerBase? GetEnemyControllBase(Transform tTrans) => Later.Call<EnemyControllerBase?>();
}
