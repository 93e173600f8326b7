namespace Varno.Content.Heroes;

/// <summary>A dark blot, and a rush. Whoever she meets finds the ink all around.</summary>
public class SinopaOverfired : HeroController
{
    private const float Bursts = 0.26f, Lasts = 1, Rests = 0.9f, ArmsLength = 1.1f;
    /// <summary>In ticks.</summary>
    private const int Misses = 12, MissesInAir = 9;

    private int _misses;

    /// <summary>Her frenzy, which comes over her while she hits people, and the ink that whirls around her meanwhile.</summary>
    private const int Frenzy = 1271, Ink = 22633;

    private CollideBullet? _ink;

    public override void SlotsReady()
    {
        if (Data.SKILL_TABLE_DICT.TryGetValue(Ink, out SKILL_TABLE? row)) StageResManager.LoadBulletBySkillTable(row);
    }

    protected override void Skills()
    {
        SaysNothingAtFirst();
        Throws(0, 0.292f, 0.833f, 0.62f);
        Skill(1, onRelease: true).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Speaks()
            .Next("flies").Trails("rush_sinopaoverfired").Rushes()
            .Next("bursts").OnlyIf(() => HasMet).Starts(() => StepBack(ArmsLength)).After(Bursts, () => ShootLink(Caught)).Ends(Lasts).KeysEndItAfter(Rests)
            // Whoever meets nobody stands there for a moment, or flies on a little.
            .Next("slows").OnlyIf(() => !HasMet).Starts(() =>
            {
                GlideOn();
                _misses = Hero.IsInGround() ? Misses : MissesInAir;
            }).Until(() => Passed >= _misses);
    }

    protected override void OnLogicUpdate()
    {
        if (!Hero.selfBuffManager.CheckHasEffectByCONDITIONID(Frenzy, 0)) WashOff();
        else if (_ink is null && Hero.Slots.Own(Ink) is { } row && (_ink = BulletBase.Take(row) as CollideBullet) is not null)
        {
            Load(_ink, row, Hero.PlayerSkills[0]);
            _ink.Active(Hero.Transform, Quaternion.Identity, Hero.TargetMask, follow: true);
        }
    }

    private void WashOff()
    {
        if (_ink is { bIsEnd: false }) _ink.BackToPool();
        _ink = null;
    }

    protected override void PutAway() => WashOff();

    public override void ControlCharacterDead()
    {
        base.ControlCharacterDead();
        WashOff();
    }
}
