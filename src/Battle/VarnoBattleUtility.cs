namespace Varno.Battle;

/// <summary>What the whole battle shares: its measures, its chance, and how uses are paid for.</summary>
public static partial class VarnoBattleUtility
{
    /// <summary>Units in a pixel, and frames a second: the measures in which speeds are written.</summary>
    public const float PPU = 1 / 24f, FPS = 60;
    private const float Gravity = FPS * (PPU * -0.25f * FPS), MaxGravity = PPU * -5.75f * FPS;

    /// <summary>The same in thousandths, with gravity in units a second squared and the fastest fall in units a second.</summary>
    public static readonly VInt FP_Gravity = new(Gravity), FP_MaxGravity = new(MaxGravity);

    /// <summary>For so many seconds a hard hit holds whoever took it.</summary>
    public const float HitStopTime = 8 / FPS;

    internal const string WalkKey = "DEBUG_WALKSPEED", JumpKey = "DEBUG_JUMPSPEED", DashKey = "DEBUG_DASHSPEED";

    /// <summary>Of heroes, in pixels a frame. Whoever tunes them keeps other values in the preferences.</summary>
    public static float PlayerWalkSpeed => Prefs.GetFloat(WalkKey, HeroMovement.PlayerWalkSpeed);
    /// <inheritdoc cref="PlayerWalkSpeed"/>
    public static float PlayerJumpSpeed => Prefs.GetFloat(JumpKey, HeroMovement.PlayerJumpSpeed);
    /// <inheritdoc cref="PlayerWalkSpeed"/>
    public static float PlayerDashSpeed => Prefs.GetFloat(DashKey, HeroMovement.PlayerDashSpeed);

    /// <summary>Pixels a frame as thousandths of a unit a second.</summary>
    public static int ToLogicSpeed(float pixelsAFrame) => new VInt(pixelsAFrame * PPU * FPS).i;

    public static VarnoCharacter? CurrentCharacter => Fight.Now.Hero;
    public static bool GlobalInvincible { get => Fight.Now.HeroesAreSafe; set => Fight.Now.HeroesAreSafe = value; }
    public static VInt3 GlobalVelocityExtra { get => Fight.Now.Wind; set => Fight.Now.Wind = value; }
    public static VInt3 GlobalGravityExtra { get => Fight.Now.ExtraGravity; set => Fight.Now.ExtraGravity = value; }

    /// <summary>All players of a battle begin with the same seed, whatever they played before.</summary>
    public static void SeedRandom(uint seed) => Fight.Now.Seed = seed;

    /// <summary>From the first up to, but not including, the second; for whatever decides the battle.</summary>
    public static int Random(int min, int max) => Fight.Now.Chance.Range(min, max);

    /// <summary>Whether something of that chance happens, in ten-thousandths. Even 0 happens once in ten thousand.</summary>
    public static bool Roll(int rate) => Random(0, 10000) <= rate;

    /// <summary>Pays for one use. What runs on energy may overdraw it a little.</summary>
    public static void UpdateSkillCD(WeaponStruct weapon) =>
        UpdateSkillCD(weapon, weapon.BulletData!.n_USE_COST, weapon.BulletData.n_MAGAZINE_TYPE == (int)MagazineType.ENERGY ? -1 : 0);

    public static void UpdateSkillCD(WeaponStruct weapon, float cost, float minMagazineRemain)
    {
        weapon.MagazineRemain = Math.Max(weapon.MagazineRemain - cost, minMagazineRemain);
        weapon.LastUseTimer.TimerStart();
    }

    /// <summary>Pays for one use out of the gauge.</summary>
    public static void UpdateSkillMeasure(VarnoCharacter refEntity, WeaponStruct weapon) =>
        refEntity.selfBuffManager.AddMeasure(-weapon.BulletData!.n_USE_COST);

    /// <summary>Lets the stage's event of that number call foes to where the caller is.</summary>
    public static void CallSummonEnemyEvent(Transform caller, int eventID) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL,
        new StageEventCall { nID = eventID, nStageEvent = StageLib.STAGE_EVENT.STAGE_START_SUMMON_ENEMY, tTransform = caller });

    /// <summary>Another scene begins: what counted for the old one is forgotten.</summary>
    public static void OnChangeScene()
    {
        GameLogicUpdateManager.Instance.Stop();
        // They are kept across scenes, and would hang there without a tick that sends them home.
        foreach (PetControllerBase pet in Fight.Now.Others.OfType<PetControllerBase>().ToArray()) EngineObject.Remove(pet.SceneObject);
        (GlobalInvincible, GlobalVelocityExtra, GlobalGravityExtra) = (false, VInt3.zero, VInt3.zero);
        if (WallJumpLock.HasInstance) WallJumpLock.Instance.Forget();
    }

    /// <summary>Forgets the fighters of the scene. As long as it is still there, shots and foes stand still: their pools go first.</summary>
    public static void Clear()
    {
        StageHelper.Instance.bEnemyActive = false;
        // What is in the air would never come down.
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
        Fight.Begin();
    }
}
