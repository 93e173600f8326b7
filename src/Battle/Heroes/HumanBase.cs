using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Battle;

/// <summary>The motions that all figures of human shape have, by number, and the states in which animators know them.</summary>
public static class HumanBase
{
    /// <summary>What a figure is asked to show.</summary>
    public enum AnimateId
    {
        ANI_STAND, ANI_RIDEARMOR, ANI_WALK, ANI_WALKBACK, ANI_DASH, ANI_DASH_END, ANI_SLIDE, ANI_SLIDE_END, ANI_JUMP, ANI_FALL, ANI_LAND,
        ANI_WALLGRAB_BEGIN, ANI_WALLGRAB, ANI_WALLGRAB_END, ANI_WALLGRAB_SLASH, ANI_WALLGRAB_SLASH_END, ANI_WALLKICK, ANI_WALLKICK_END,
        ANI_CROUCH, ANI_CROUCH_END, ANI_CROUCH_UP, ANI_AIRDASH_END, ANI_STEP, ANI_HURT_BEGIN, ANI_HURT_LOOP, ANI_HURT_END,
        ANI_CLASSIC_SLASH1, ANI_CLASSIC_SLASH2, ANI_CLASSIC_SLASH3, ANI_SLASH1, ANI_SLASH2, ANI_SLASH3, ANI_SLASH4, ANI_SLASH5,
        ANI_WALKSLASH1, ANI_WALKSLASH2, ANI_WALKSLASH1_END, ANI_WALKSLASH2_END, ANI_CLASSIC_SLASH1_END, ANI_CLASSIC_SLASH2_END, ANI_CLASSIC_SLASH3_END,
        ANI_SLASH1_END, ANI_SLASH2_END, ANI_SLASH3_END, ANI_SLASH4_END, ANI_SLASH5_END, ANI_JUMPSLASH, ANI_DASHSLASH1, ANI_DASHSLASH2,
        ANI_DASHSLASH1_END, ANI_DASHSLASH2_END, ANI_CROUCHSLASH1, ANI_CROUCHSLASH1_END, ANI_TELEPORT_IN_POSE, ANI_WIN_POSE, ANI_TELEPORT_OUT_POSE,
        ANI_GIGA_STAND_START, ANI_GIGA_STAND_END, ANI_GIGA_JUMP_START, ANI_GIGA_JUMP_END, ANI_GIGA_CROUCH_START, ANI_GIGA_CROUCH_END,
        ANI_SUMMON0, ANI_SUMMON1, ANI_SUMMON2,
        /// <summary>From here on a hero's own clips: 50 that play alone, and 15 that aim.</summary>
        ANI_SKILL_START,
        ANI_SKILL_END = 115, ANI_BTSKILL_START = 127, ANI_BTSKILL_END = 142,
        ANI_STAND_SKILL, ANI_LOGOUT2, MAX_ANI,
    }

    /// <summary>The poses that each hero has in a way of its own; clips carry these names.</summary>
    public enum UniqueBattlePose
    {
        login, logout, win, lirk_trigger_stand_start, lirk_trigger_stand_end, lirk_trigger_jump_start, lirk_trigger_jump_end,
        lirk_trigger_crouch_start, lirk_trigger_crouch_end, logout2,
    }

    private static readonly string[] Common =
    [
        "stand_loop", "ride_loop", "run_loop", "backward_atk", "dash_start", "dash_end", "slide_start", "slide_end", "jump_start", "fall_loop", "landing",
        "wallgrab_step", "wallgrab_start", "wallgrab_loop", "wallgrab_slash", "wallgrab_slash_end", "walljump_start", "fall_loop",
        "crouch_start", "crouch_loop", "crouch_end", "airdash_end", "run_start", "damage_start", "damage_loop", "",
        "melee_stand_classic_atk1_start", "melee_stand_classic_atk2_start", "melee_stand_classic_atk3_start",
        "melee_stand_atk1_start", "melee_stand_atk2_start", "melee_stand_atk3_start", "melee_stand_atk4_start", "melee_stand_atk5_start",
        "melee_run_atk1", "melee_run_atk2", "run_loop", "run_loop",
        "melee_stand_classic_atk1_end", "melee_stand_classic_atk2_end", "melee_stand_classic_atk3_end",
        "melee_stand_atk1_end", "melee_stand_atk2_end", "melee_stand_atk3_end", "melee_stand_atk4_end", "melee_stand_atk5_end",
        "melee_jump_atk_loop", "melee_dash_atk_loop", "dash_slash2", "melee_dash_atk_end", "dash_slash2_end", "melee_crouch_atk_start", "melee_crouch_atk_end",
        "login", "win", "logout", "lirk_trigger_stand_start", "lirk_trigger_stand_end", "lirk_trigger_jump_start", "lirk_trigger_jump_end",
        "lirk_trigger_crouch_start", "lirk_trigger_crouch_end",
    ];

    private static readonly int ChargedStand = NameHash.Of("stand_charge_atk"), ChargedFall = NameHash.Of("fall_charge_atk"),
        ChargedCrouch = NameHash.Of("crouch_charge_atk"), ChargedWallGrab = NameHash.Of("wallgrab_charge_atk");
    private static readonly int[] States = NameStates();
    private static readonly int[] ArmedStates = NameArmedStates();

    /// <summary>The state of a motion; 0 for those that have none.</summary>
    public static int StateOf(AnimateId id) => States[(int)id];

    /// <summary>The same while the figure shoots. Many motions look alike either way.</summary>
    public static int ArmedStateOf(AnimateId id) => ArmedStates[(int)id];

    /// <summary>The same as a full charge leaves, which throws about whoever has no ground to run on; 0 where it looks like any other shot.</summary>
    public static int ChargedStateOf(AnimateId id) => id switch
    {
        ANI_STAND or ANI_STAND_SKILL => ChargedStand,
        ANI_JUMP or ANI_FALL or ANI_WALLKICK or ANI_WALLKICK_END or ANI_AIRDASH_END => ChargedFall,
        ANI_CROUCH or ANI_CROUCH_END => ChargedCrouch,
        ANI_WALLGRAB_END => ChargedWallGrab,
        _ => 0,
    };

    private static int[] NameStates()
    {
        int[] states = new int[(int)MAX_ANI];
        for (int i = 0; i < Common.Length; i++) Name(i, Common[i]);
        for (int i = 0; i < 50; i++) Name((int)ANI_SKILL_START + i, "skillclip" + i);
        for (int i = 0; i < 15; i++) Name((int)ANI_BTSKILL_START + i, "btskillclip" + i);
        Name((int)ANI_STAND_SKILL, "stand_special");
        Name((int)ANI_LOGOUT2, "logout2");
        return states;

        void Name(int id, string state)
        {
            if (state.Length > 0) states[id] = NameHash.Of(state);
        }
    }

    private static int[] NameArmedStates()
    {
        int[] states = [.. States];
        foreach ((AnimateId id, string state) in ((AnimateId, string)[])
        [
            (ANI_STAND, "stand_atk"), (ANI_STAND_SKILL, "stand_atk"), (ANI_WALK, "run_atk_loop"), (ANI_STEP, "run_atk_start"),
            (ANI_DASH, "dash_atk_loop"), (ANI_DASH_END, "dash_atk_end"), (ANI_SLIDE, "slide_atk_loop"), (ANI_SLIDE_END, "slide_atk_end"),
            (ANI_JUMP, "jump_atk_start"), (ANI_FALL, "fall_atk"), (ANI_LAND, "landing_atk"), (ANI_WALLGRAB_END, "wallgrab_atk"), (ANI_WALLGRAB, "wallgrab_turn_atk"),
            (ANI_WALLKICK, "walljump_atk_start"), (ANI_WALLKICK_END, "fall_atk"), (ANI_AIRDASH_END, "fall_atk"),
            (ANI_CROUCH, "crouch_atk_start"), (ANI_CROUCH_END, "crouch_atk"), (ANI_CROUCH_UP, "crouch_atk_end"),
        ]) states[(int)id] = NameHash.Of(state);
        return states;
    }
}
