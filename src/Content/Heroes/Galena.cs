namespace Varno.Content.Heroes;

/// <summary>A pocket knife with a gun that charges and a blade. Each comes in two sorts, and the player chooses.</summary>
public class Galena : HeroController
{
    private const int Straight = 22701, Spread = 22704, Close = 22711, Long = 22712;
    private const float Spreads = 0.05f, SpreadTime = 0.667f, SpreadRests = 0.3f, First = 0.27f, Second = 0.55f, CutTime = 1, CutRests = 0.75f;

    [Part("Barrel")] private readonly Transform _barrel = null!;
    private Vector3 _way;

    public override void SlotsReady()
    {
        InitEnhanceSkill(0, Straight, Spread, Straight, Straight);
        InitEnhanceSkill(1, Close, Long, Close, Close);
    }

    protected override void Skills()
    {
        SaysNothingAtFirst();
        Transform muzzle = ShootPoint(0, 0.5f, 1);
        ChargingGun(0, Voice.SKILL1, new("SkillSE_GALENA", "gal_charge_lp", "gal_charge_stop"), always: true)
            .StandsStill().OnlyIf(() => Hero.PlayerSkills[0].BulletData!.n_ID == Spread).Aims().Speaks().After(Spreads, () => Shoot(muzzle)).Ends(SpreadTime).KeysEndItAfter(SpreadRests, BreakBy.AnyKey);
        SkillPhase cuts = Keyless(1).Aims().KeepsFacing().GathersLight().Pays(Cost.AtStart).Plays("slices").Holds("Blade").Speaks().After(First, () =>
        {
            _way = Hero.ShootDirection;
            Cut();
        }).After(Second, Cut).Ends(CutTime).KeysEndItAfter(CutRests, BreakBy.AnyKey);
        Press(1, () =>
        {
            if (!IsLong) Start(1, cuts);
        });
        // What flies is aimed first.
        Release(1, () =>
        {
            if (IsLong) Start(1, cuts);
        });
    }

    protected override void PutAway()
    {
        if (_barrel is not null) _barrel.SceneObject.IsOn = false;
    }

    protected override void OnLogicUpdate()
    {
        if (_barrel is not null) _barrel.SceneObject.IsOn = Hero.CurrentActiveSkill == 0 || Hero.PlayerSkills[0].ChargeTimer.IsStarted();
    }

    private bool IsLong => Hero.PlayerSkills[1].BulletData!.n_ID == Long;

    public override bool IsAimed(int slot) => (slot == 0 || IsLong) && base.IsAimed(slot);

    /// <summary>The long blade flies where she aims, both times the same way, and mustn't start in the floor.</summary>
    private void Cut()
    {
        if (IsLong) ShootOne(Middle + Ahead, _way);
        else StrikeAhead();
    }
}
