using static Varno.Battle.HumanBase;
using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Battle;

/// <summary>Which motion belongs to which status, and which status follows when it has played.</summary>
internal static class StatusMotions
{
    /// <summary>The motion to show; none keeps the present one.</summary>
    public static AnimateId? Of(VarnoCharacter hero, MainStatus main, SubStatus sub) => main switch
    {
        MainStatus.IDLE => sub switch
        {
            SubStatus.IDLE => ANI_STAND,
            SubStatus.LAND => ANI_LAND,
            SubStatus.DASH_END => ANI_DASH_END,
            SubStatus.CROUCH_UP => ANI_CROUCH_UP,
            >= SubStatus.SLASH1_END and <= SubStatus.SLASH3_END when IsClassic(hero) => ANI_CLASSIC_SLASH1_END + (sub - SubStatus.SLASH1_END),
            >= SubStatus.SLASH1_END and <= SubStatus.SLASH5_END => ANI_SLASH1_END + (sub - SubStatus.SLASH1_END),
            _ => null,
        },
        MainStatus.CROUCH => sub switch
        {
            SubStatus.CROUCH => ANI_CROUCH,
            SubStatus.CROUCH_LOOP => ANI_CROUCH_END,
            SubStatus.CROUCH_SLASH1 => ANI_CROUCHSLASH1,
            _ => ANI_CROUCHSLASH1_END,
        },
        MainStatus.HURT => sub == SubStatus.HURT_BEGIN ? ANI_HURT_BEGIN : ANI_HURT_LOOP,
        MainStatus.WALK => sub switch
        {
            SubStatus.STEP => ANI_STEP,
            SubStatus.WALK => ANI_WALK,
            SubStatus.WALKBACK => ANI_WALKBACK,
            _ => ANI_WALKSLASH1 + (sub - SubStatus.WALK_SLASH1),
        },
        MainStatus.DASH or MainStatus.AIRDASH => sub switch
        {
            SubStatus.DASH => main == MainStatus.DASH && hero.Looks.IsClassic ? ANI_SLIDE : ANI_DASH,
            SubStatus.DASH_SLASH1 => ANI_DASHSLASH1,
            SubStatus.DASH_SLASH1_END => ANI_DASHSLASH1_END,
            SubStatus.DASH_SLASH2 => ANI_DASHSLASH2,
            _ => ANI_DASHSLASH2_END,
        },
        MainStatus.JUMP => sub switch
        {
            SubStatus.JUMP => ANI_JUMP,
            SubStatus.JUMP_END => ANI_WALLKICK_END,
            SubStatus.JUMP_SLASH => ANI_JUMPSLASH,
            _ => ANI_DASH,
        },
        MainStatus.FALL => sub switch
        {
            SubStatus.FALL => ANI_FALL,
            SubStatus.AIRDASH_END => ANI_AIRDASH_END,
            SubStatus.FALL_SLASH => ANI_JUMPSLASH,
            _ => null,
        },
        MainStatus.WALLKICK => ANI_WALLKICK,
        MainStatus.WALLGRAB => ANI_WALLGRAB_BEGIN + (int)sub,
        MainStatus.GIGA_ATTACK => Strike(hero, sub == SubStatus.GIGA_ATTACK_START),
        MainStatus.TELEPORT_IN => ANI_TELEPORT_IN_POSE,
        MainStatus.TELEPORT_OUT => sub == SubStatus.WIN_POSE ? ANI_WIN_POSE : hero.Exit.HasWon ? ANI_TELEPORT_OUT_POSE : ANI_LOGOUT2,
        MainStatus.SLASH => sub <= SubStatus.SLASH3 && IsClassic(hero) ? ANI_CLASSIC_SLASH1 + (int)sub : ANI_SLASH1 + (int)sub,
        MainStatus.RIDE_ARMOR => ANI_RIDEARMOR,
        _ => null,
    };

    private static bool IsClassic(VarnoCharacter hero) => hero.PlayerSetting.SlashClassic != 0;

    private static AnimateId Strike(VarnoCharacter hero, bool begins) =>
        begins ? !hero.IsInGround() ? ANI_GIGA_JUMP_START : hero.Motion.IsCrouching ? ANI_GIGA_CROUCH_START : ANI_GIGA_STAND_START
        : hero.AnimateID is ANI_GIGA_JUMP_START or ANI_GIGA_CROUCH_START ? hero.AnimateID + 1 : ANI_GIGA_STAND_END;

    /// <summary>What a hero does next by itself.</summary>
    public static (MainStatus, SubStatus)? After(MainStatus main, SubStatus sub) => (main, sub) switch
    {
        (MainStatus.IDLE, SubStatus.LAND or SubStatus.DASH_END or SubStatus.CROUCH_UP) => (main, SubStatus.IDLE),
        (MainStatus.IDLE, >= SubStatus.SLASH1_END and <= SubStatus.SLASH5_END) => (main, SubStatus.IDLE),
        (MainStatus.CROUCH, SubStatus.CROUCH or SubStatus.CROUCH_SLASH1_END) => (main, SubStatus.CROUCH_LOOP),
        (MainStatus.CROUCH, SubStatus.CROUCH_SLASH1) => (main, SubStatus.CROUCH_SLASH1_END),
        (MainStatus.HURT, SubStatus.HURT_BEGIN) => (main, SubStatus.HURT_LOOP),
        (MainStatus.WALK, SubStatus.STEP or SubStatus.WALKSLASH1_END or SubStatus.WALKSLASH2_END) => (main, SubStatus.WALK),
        (MainStatus.WALK, SubStatus.WALK_SLASH1 or SubStatus.WALK_SLASH2) => (main, sub + 2),
        (MainStatus.DASH or MainStatus.AIRDASH, SubStatus.DASH_SLASH1 or SubStatus.DASH_SLASH2) => (main, sub + 1),
        (MainStatus.DASH or MainStatus.AIRDASH, SubStatus.DASH_SLASH1_END or SubStatus.DASH_SLASH2_END) => (main, SubStatus.DASH),
        (MainStatus.FALL, SubStatus.AIRDASH_END) => (main, SubStatus.FALL),
        (MainStatus.WALLGRAB, SubStatus.WALLGRAB_BEGIN) => (main, SubStatus.WALLGRAB_TURN),
        (MainStatus.WALLGRAB, SubStatus.WALLGRAB_TURN or SubStatus.WALLGRAB_SLASH_END) => (main, SubStatus.WALLGRAB_END),
        (MainStatus.WALLGRAB, SubStatus.WALLGRAB_SLASH) => (main, SubStatus.WALLGRAB_SLASH_END),
        (MainStatus.SLASH, _) => (MainStatus.IDLE, SubStatus.SLASH1_END + (int)sub),
        _ => null,
    };
}
