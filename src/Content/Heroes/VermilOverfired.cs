namespace Varno.Content.Heroes;

/// <summary>Skipped breakfast. He hangs in the air and spits dark balls, or throws one from where he stands. Whoever that one hits sends him into a frenzy, and so does a gauge that all of his hits have filled: he spits harder, and whoever is near catches fire, which boils over and bursts.</summary>
public class VermilOverfired : HeroController
{
    private const float Along = 2, Lift = 15, Rise = 0.1f, Broods = 0.5f, Spits = 1.5f, Lands = 0.267f, Rests = 0.187f;
    /// <summary>Ticks from one fire to the next.</summary>
    private const int BurstEvery = 40;

    private int _bursts;
    private bool _isFull = true;

    protected override void Skills()
    {
        SaysNothingAtFirst();
        Skill(0).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Speaks().Flies(Along, Lift, Rise)
            .Next("gathers").Ends(Broods)
            .Next("gathers").After(0, () => ShootOne(Middle)).Ends(Spits)
            .Next("slows").Ends(Lands).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Throws(1, 0.192f, 0.833f, 0.4f).Pays(Cost.AtStart);
    }

    protected override void OnLogicUpdate()
    {
        VarnoCharacter hero = Hero;
        bool isFull = hero.selfBuffManager.nMeasureNow == hero.selfBuffManager.nMeasureMax;
        if (isFull && !_isFull) PlaySkillSE("ver_boils");
        _isFull = isFull;
        if (hero.PlayerSkills[0] is not { Reload_index: > 0, FastBulletDatas: [_, _, var burst, ..] } slot || NowFrame < _bursts || hero.bLockInputCtrl) return;
        _bursts = NowFrame + BurstEvery;
        ShootRow(slot, burst, Middle);
    }
}
