using Status = Varno.Battle.RefPassiveskill.SKILL_STATUS_ADD_TYPE;

namespace Varno.Battle;

/// <summary>What a shooter's passives and the stage's rules make of a shot's values.</summary>
internal static class PassiveValues
{
    public static void Add(BulletBase shot)
    {
        RefPassiveskill? passives = shot.refPSShooter;
        int slot = shot.nWeaponCheck;
        int zor = shot.nZor + (shot.Shooter is null ? 0 : VarnoConst.PLAYER_ZOR_BASE);
        shot.nAtk = Raise(passives, Status.ATK, slot, shot.nAtk);
        shot.nZor = passives is null ? shot.nZor : Raise(passives, Status.ZOR, slot, StageHelper.Instance.StatusCorrection(zor, StageHelper.STAGE_RULE_STATUS.ZOR));
        shot.nHit += passives?.GetAddStatus((int)Status.HIT, slot) ?? 0;
    }

    /// <summary>First the share, then the whole numbers.</summary>
    public static int Raise(RefPassiveskill? passives, Status what, int slot, int value) =>
        passives is null ? value : Nearest(passives.GetRatioStatus((int)what, slot) * value) + passives.GetAddStatus((int)what, slot);

    /// <summary>Halves go to the even number, as for all who work out a hit.</summary>
    public static int Nearest(float value) => (int)MathF.Round(value);
}
