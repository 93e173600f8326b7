namespace Varno.Content.Heroes;

/// <summary>Comes down on people like bad weather. Then it rains round him, until he shows it where to go.</summary>
public class Umber : HeroController
{
    private const float Rises = 0.1f, StrikesAt = 0.333f, Rains = 0.08f, RainTime = 0.43f, Rests = 0.33f, Lift = 0.6f;
    private const int Drops = 4, DropTicks = 3;

    private int _drops, _next;

    protected override void Skills()
    {
        Brings("Umbrella");
        Skill(0).Aims().KeepsFacing().KeepsFalling().Plays("crouched").Starts(() =>
        {
            Says(0);
            Hero.SetSpeed(0, (int)(Lift * Motion.JumpSpeed));
        }).Ends(Rises)
            .Next("flies").ClosesIn()
            .Next("cuts").Holds("Umbrella").Hits().Starts(() =>
            {
                Effect("fxuse_umber_000", Here);
                // He stays up there until he has struck.
                Hero.IgnoreGravity = true;
            }).Ends(StrikesAt);
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.ByHand).Plays("breathes").Starts(() => Says(1)).Acts(Rains, () =>
        {
            Surround();
            GoOn();
        }).Ends(RainTime).Breaks(Rests, BreakBy.AnyKey);
        Guards(1);
        Release(1, LetGo, step: 1);
    }

    /// <summary>He needs no hand for it, and goes on with whatever he does.</summary>
    private void LetGo()
    {
        (_drops, _next) = (Drops, 0);
        Hero.Passives.RemoveComboSkillBuff(Hero.PlayerSkills[1].FastBulletDatas[1].n_ID);
    }

    public override void ControlCharacterDead()
    {
        base.ControlCharacterDead();
        _drops = 0;
    }

    protected override bool Board(RideBaseObj ride)
    {
        if (!base.Board(ride)) return false;
        _drops = 0;
        return true;
    }

    protected override void OnLogicUpdate()
    {
        if (_drops == 0 || _next-- > 0) return;
        VarnoCharacter hero = Hero;
        WeaponStruct slot = hero.PlayerSkills[1];
        SKILL_TABLE drop = slot.FastBulletDatas[1];
        ShootRow(slot, drop, Middle, WayOf(drop));
        (_next, _drops) = (DropTicks, _drops - 1);
    }
}
