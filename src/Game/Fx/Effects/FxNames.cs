namespace Varno.Game;

/// <summary>Names of effects that code plays.</summary>
public static class FxNames
{
    public const string
        Bullet_GoldFire_Small_Impact = nameof(Bullet_GoldFire_Small_Impact), Bullet_GoldFire_Small_MuzzleFlare = nameof(Bullet_GoldFire_Small_MuzzleFlare),
        Bullet_GoldFire_Small_Projectile = nameof(Bullet_GoldFire_Small_Projectile), PlasmaOceanBlue_Small_Impact = nameof(PlasmaOceanBlue_Small_Impact),
        PlasmaOceanBlue_Small_MuzzleFlare = nameof(PlasmaOceanBlue_Small_MuzzleFlare),
        PlasmaOceanBlue_Small_Projectile = nameof(PlasmaOceanBlue_Small_Projectile), PlasmaYellow_Small_Impact = nameof(PlasmaYellow_Small_Impact),
        PlasmaYellow_Small_MuzzleFlare = nameof(PlasmaYellow_Small_MuzzleFlare), PlasmaYellow_Small_Projectile = nameof(PlasmaYellow_Small_Projectile),
        ChargeIdle = nameof(ChargeIdle), ChargeLV1 = nameof(ChargeLV1), ChargeLV2 = nameof(ChargeLV2), ChargeSteps = nameof(ChargeSteps),
        Sphere = nameof(Sphere), DashThruster = nameof(DashThruster), DustFire = nameof(DustFire), Explosion = nameof(Explosion),
        ExplosionRoundFireQEL = nameof(ExplosionRoundFireQEL), FireThrower = nameof(FireThrower), FireThrower1 = nameof(FireThrower1),
        FireThrower2 = nameof(FireThrower2), FireThrowerBullet = nameof(FireThrowerBullet), JumpSlam = nameof(JumpSlam), LandFx = nameof(LandFx),
        KickJump = nameof(KickJump), KickJump1 = nameof(KickJump1), WallKickSpark = nameof(WallKickSpark), WallKickSparkold = nameof(WallKickSparkold),
        LightnBullet = nameof(LightnBullet), LightnBulletS = nameof(LightnBulletS), lightning_gun_beam = nameof(lightning_gun_beam),
        MissileFlame = nameof(MissileFlame), MissileSmokeTrail = nameof(MissileSmokeTrail), dravikstart = nameof(dravikstart),
        dravikstart2 = nameof(dravikstart2), dravikstart3 = nameof(dravikstart3), DravikDust = nameof(DravikDust), ShotgunBullet = nameof(ShotgunBullet),
        FX_MOB_EXPLODE0 = nameof(FX_MOB_EXPLODE0), FX_MOB_EXPLODE1 = nameof(FX_MOB_EXPLODE1), FX_MOB_EXPLODE2 = "fxuse_mob_explode_000",
        fxhit_slash_000 = nameof(fxhit_slash_000), p_circleammo_000 = nameof(p_circleammo_000), p_groundammo_000 = nameof(p_groundammo_000),
        FX_Point_Light_01 = nameof(FX_Point_Light_01), fxhit_explode_001 = nameof(fxhit_explode_001), p_melt_000 = nameof(p_melt_000),
        p_missile_003 = nameof(p_missile_003), FX_DASH_SMOKE = nameof(FX_DASH_SMOKE), FX_DASH_SPEEDLINE = nameof(FX_DASH_SPEEDLINE),
        OBJ_DASH_SMOKE = nameof(OBJ_DASH_SMOKE), FX_DASH_SPARK = nameof(FX_DASH_SPARK), OBJ_DASH_SPARK = nameof(OBJ_DASH_SPARK),
        FX_JUMP_LEFT = nameof(FX_JUMP_LEFT), OBJ_JUMP_LEFT = nameof(OBJ_JUMP_LEFT), FX_JUMP_RIGHT = nameof(FX_JUMP_RIGHT),
        OBJ_JUMP_RIGHT = nameof(OBJ_JUMP_RIGHT), FX_JUMP_UP = nameof(FX_JUMP_UP), OBJ_JUMP_UP = nameof(OBJ_JUMP_UP), FX_LAND = nameof(FX_LAND),
        OBJ_LAND = nameof(OBJ_LAND), FX_PLAYER_DIE = nameof(FX_PLAYER_DIE), FX_TELEPORT_IN = nameof(FX_TELEPORT_IN),
        FX_TELEPORT_IN_OLD = nameof(FX_TELEPORT_IN_OLD), FX_TELEPORT_IN2 = nameof(FX_TELEPORT_IN2), FX_TELEPORT_OUT = nameof(FX_TELEPORT_OUT),
        FX_WALLKICK_SPARK = nameof(FX_WALLKICK_SPARK), OBJ_WALLKICK_SPARK = nameof(OBJ_WALLKICK_SPARK),
        fxduring_chargeshot_000 = nameof(fxduring_chargeshot_000), fxduring_chargeshot_000_end = nameof(fxduring_chargeshot_000_end),
        fxduring_chargeshot_000_start = nameof(fxduring_chargeshot_000_start), fxduring_chargeshot_001 = nameof(fxduring_chargeshot_001),
        fxduring_chargeshot_001_end = nameof(fxduring_chargeshot_001_end), fxduring_chargeshot_001_loop = nameof(fxduring_chargeshot_001_loop),
        fxduring_chargeshot_001_start = nameof(fxduring_chargeshot_001_start), fxuse_chargeshot_000 = nameof(fxuse_chargeshot_000),
        fxuse_chargeshot_000_f = nameof(fxuse_chargeshot_000_f), fxuse_chargeshot_000_new = nameof(fxuse_chargeshot_000_new),
        p_chargeshot_000 = nameof(p_chargeshot_000), p_chargeshot_001 = nameof(p_chargeshot_001), p_chargeshot_002 = nameof(p_chargeshot_002),
        p_missile_002 = nameof(p_missile_002), fxuse_flameblade_000 = nameof(fxuse_flameblade_000), fxuse_flameblade_000_a = nameof(fxuse_flameblade_000_a),
        fxuse_flameblade_000_b = nameof(fxuse_flameblade_000_b), fxuse_flameblade_001 = nameof(fxuse_flameblade_001),
        fxuse_flameblade_001_a = nameof(fxuse_flameblade_001_a), fxuse_flameblade_001_b = nameof(fxuse_flameblade_001_b),
        p_fallen_000 = nameof(p_fallen_000), fxduring_em059_icerevert_000 = nameof(fxduring_em059_icerevert_000),
        fxhit_em059_icebroken_000 = nameof(fxhit_em059_icebroken_000), fxuse_em059_icerevert_000 = nameof(fxuse_em059_icerevert_000),
        p_em059_icefragment_000 = nameof(p_em059_icefragment_000), fxduring_em060_rockrevert_000 = nameof(fxduring_em060_rockrevert_000),
        fxhit_em060_rockbroken_000 = nameof(fxhit_em060_rockbroken_000), fxuse_em060_rockrevert_000 = nameof(fxuse_em060_rockrevert_000),
        p_em060_rockfragment_000 = nameof(p_em060_rockfragment_000), fxuse_e_at_000 = nameof(fxuse_e_at_000), p_e_at_000 = nameof(p_e_at_000);
}
