namespace Varno.Battle;

/// <summary>What the whole battle shares.</summary>
public static partial class VarnoBattleUtility
{
    public const float PPU = 1 / 24f, FPS = 60;
    public static VInt FP_PPU, FP_FPS, FP_Gravity, FP_MaxGravity;
    public static float HitStopTime;
    public static List<VarnoCharacter> ListPlayer = [];
    public static VarnoCharacter? CurrentCharacter;
    public static bool GlobalInvincible;
    public static VInt3 GlobalVelocityExtra, GlobalGravityExtra;
    public static Hit2D EmptyHit2D;
    public static void SeedRandom(uint seed) => Later.Call();
    public static int Random(int min, int max) => Later.Call<int>();
    public static float Random(float min, float max) => Later.Call<float>();
    public static VarnoCharacter? GetRandomPlayer() => Later.Call<VarnoCharacter?>();
    public static void UpdateSkillCD(WeaponStruct weapon) => Later.Call();
    public static void UpdateSkillCD(WeaponStruct weapon, float cost, float minMagazineRemain) => Later.Call();
    public static void UpdateSkillMeasure(VarnoCharacter refEntity, WeaponStruct weapon) => Later.Call();
    public static void UpdateEnemyHp(ref int hpNow, ref int dmg, Action? UpdateHurtAction = null) => Later.Call();
    public static void SetLockWallJump(int duration) => Later.Call();
    public static void CallSummonEnemyEvent(Transform caller, int eventID) => Later.Call();
    public static void AddBulletExtraCollision(BulletBase bullet, out BulletExtraCollision collision)
    {
        collision = default!;
        Later.Call();
    }
    public static void AddEnemyAutoAimSystem(Transform parent, out EnemyAutoAimSystem system)
    {
        system = default!;
        Later.Call();
    }
    public static void AddNeutralAutoAimSystem(Transform parent, out NeutralAutoAimSystem system)
    {
        system = default!;
        Later.Call();
    }
    public static Hit2D RaycastIgnoreSelf(Vector2 origin, Vector2 direction, float distance, int layerMask, Transform self) => Later.Call<Hit2D>();
    public static bool IsInsideScreen(Vector3 position) => Later.Call<bool>();
    public static Vector3 GetShootDirection(VarnoCharacter refEntity, Transform shoot, int x, int y, int z) => Later.Call<Vector3>();
    public static VarnoCharacter? GetHitTargetVarnoCharacter(Collider2D? hitTarget) => Later.Call<VarnoCharacter?>();

    /// <summary>Another scene begins: what counted for the old one is forgotten.</summary>
    public static void OnChangeScene() => Later.Call();

    /// <summary>Forgets the fighters of the scene.</summary>
    public static void Clear() => Later.Call();
}
