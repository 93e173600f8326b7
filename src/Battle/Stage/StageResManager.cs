namespace Varno.Battle;

/// <summary>Loads what a stage needs, and keeps small records at hand.</summary>
public static partial class StageResManager
{
    public static void LoadEnemy(int nGroupID) => Later.Call();
    public static void LoadBullet(int nID) => Later.Call();
    public static bool LoadBulletBySkillTable(SKILL_TABLE row) => Later.Call<bool>();
    public static void LoadFx(string fxpath, int nCount = 1) => Later.Call();
    public static void LoadSE(string sheet) => Later.Call();
    public static void LoadBuff(int nBuffID) => Later.Call();
    public static T GetObjFromPool<T>() where T : class, new() => Later.Call<T>();
    public static void BackObjToPool<T>(T tBack) where T : class, new() => Later.Call();
    public static ObjInfoBar CreateInfoBar(Transform follow, BoxCollider2D? box, bool bCaluHeigh, float fadd) => Later.Call<ObjInfoBar>();
    public static void CreateHpBarToPlayer(VarnoCharacter player) => Later.Call();
    public static void RemoveInfoBar(ObjInfoBar bar) => Later.Call();

    /// <summary>What runs the scene's stage; none outside a battle.</summary>
    public static StageUpdate? GetStageUpdate() => StageUpdate.Running;
}
