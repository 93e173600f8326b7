namespace Varno.Content.Heroes;

/// <summary>Has seen how it is done: a charged shot of whichever sort he likes today, and a hop with a dash. One sees which sort it is.</summary>
public class Calco : HeroController
{
    private const int Plain = 14001, Fire = 14041, Sparks = 14044, Frost = 14047;

    /// <summary>How each sort colours him and his charge, and what he comes with.</summary>
    private static readonly (Vector3 Tint, string Charge, string Effect)[] Sorts =
    [
        (Vector3.One, "", ""), (new(1.25f, 0.85f, 0.75f), "calcofire", "fxuse_calcofire_003"),
        (new(1.2f, 1.15f, 0.7f), "calcospark", "fxuse_calcospark_003"), (new(0.75f, 1, 1.25f), "calcofrost", "fxuse_calcofrost_003"),
    ];

    private int _sort;
    private bool _shows;

    public override void SlotsReady()
    {
        _sort = InitEnhanceSkill(0, Plain, Fire, Sparks, Frost);
        if (_sort is 1 or 2 or 3) Hero.Charge.Look(0, ChargeData.Of(Sorts[_sort].Charge));
    }

    protected override void Skills()
    {
        ChargingGun(0, Voice.SKILL1, new("SkillSE_CALCO", "cal_charge_lp", "cal_charge_stop"), always: true);
        DashStrike(1);
        DashStrike(1, step: 1).Trails("rush_calco");
    }

    /// <summary>He arrives as plain as ever, and hasn't come back with his colour, either.</summary>
    public override void ControlCharacterContinue() => _shows = false;

    protected override void OnLogicUpdate()
    {
        if (_shows || _sort is < 1 or > 3 || Hero.CurMainStatus == MainStatus.TELEPORT_IN) return;
        _shows = true;
        (Vector3 tint, _, string effect) = Sorts[_sort];
        Hero.CharacterMaterials?.MultiColorColor(tint.X, tint.Y, tint.Z);
        FxManager.Instance.Play(effect, Hero.AimPosition, Quaternion.Identity);
        PlaySkillSE("cal_tries");
    }
}
