namespace Varno.Content.Heroes;

/// <summary>Love letters that stick. When he says so all of them open at once.</summary>
public class CH061_Controller : HeroController
{
    private const float ThrowsAt = 0.15f, Rests = 0.35f, Opens = 0.25f, Whirls = 0.2f, WhirlTime = 0.6f;

    protected override void Skills()
    {
        Transform beak = ShootPoint(0, 0.5f, 1.2f);
        Skill(0, onRelease: true).Aims().Pays(Cost.ByHand).Starts(() => Says(0)).Acts(ThrowsAt, () =>
        {
            Shoot(beak);
            TellUse();
            GoOn();
        }).Breaks(Rests, BreakBy.AnyKey);
        Skill(0, step: 1, onRelease: true).KeepsFacing().Plays("bursts").Starts(() => Says(0)).Acts(Opens, () =>
        {
            foreach (Vector3 at in Letters().ToArray()) Shoot(at);
            Pay();
            GoOn();
        }).Breaks(Rests, BreakBy.AnyKey);
        Throws(1, Whirls, WhirlTime, Rests);
    }

    /// <summary>Where those are who have one.</summary>
    private IEnumerable<Vector3> Letters()
    {
        int letter = _refEntity.PlayerSkills[0].BulletData!.n_CONDITION_ID;
        return from who in StageUpdate.runEnemys.Select(foe => (StageObjBase?)foe.mEnemy).Concat(StageUpdate.runPlayers)
               where Exists(who) && who!.selfBuffManager.CheckHasEffectByCONDITIONID(letter)
               select who.AimPosition;
    }
}
