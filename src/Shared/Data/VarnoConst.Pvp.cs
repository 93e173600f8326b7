namespace Varno.Shared;

/// <summary>PvP.</summary>
public static partial class VarnoConst
{
    /// <summary>Seconds of PvP matching before the matching time-out dialog opens.</summary>
    public static int PVP_MATCHING_TIME { get; set; }
    /// <summary>Percent added to a player's maximum HP in PvP: HP = HP × (100 + value) / 100, multiplied first, then divided as integers.</summary>
    public static int PVP_HP_MODIFY { get; set; }
    /// <summary>Percent of its table duration that a buff of effect 107 (PerBuffManager.BUFF_TYPE member DEBUFF_STOP_ACT) lasts in PvP (duration × value / 100).</summary>
    public static int PVP_STUN_MODIFY { get; set; }
    /// <summary>Lives of each side in 1-versus-1 PvP.</summary>
    public static int PVP_1VS1_CONTINUE { get; set; }
    /// <summary>Seconds before a defeated player returns in 1-versus-1 PvP (revived, or in a season match swapped for the next character).</summary>
    public static int PVP_1VS1_CONTINUE_TIME { get; set; }
    /// <summary>Seconds before a defeated player returns in 3-versus-3 PvP (shown on the battle screen).</summary>
    public static int PVP_3VS3_CONTINUE_TIME { get; set; }
    /// <summary>Seconds of the host's countdown in a friend PvP room after a guest joins, and of the room's time-out countdown.</summary>
    public static int PVP_FRIEND_READYTIME { get; set; }
    /// <summary>Seconds that the channel broadcast buttons of a friend PvP room stay blocked after an invitation was posted.</summary>
    public static int PVP_NUMBERSHOW_TIME { get; set; }
    /// <summary>Seconds of the countdown on the PvP result screen, of the friend-room search time-out and of the continue-room time-out.</summary>
    public static int PVP_RETURN_TIME { get; set; }
}
