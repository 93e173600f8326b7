namespace Varno.Content.Heroes;

/// <summary>Comes down on people like bad weather. Then it rains round him, until he shows it where to go.</summary>
public class Umber : HeroController
{
    private const float Rises = 0.1f, StrikeTime = 0.333f, Cuts = 0.05f, Rains = 0.08f, RainTime = 0.43f, Rests = 0.33f, Lift = 0.6f, Fades = 0.1f;
    private const int Drops = 4, DropTicks = 3;
    private const string Drop = "drop_umber_";

    /// <summary>Each is seen until it flies.</summary>
    private readonly FxBase?[] _seen = new FxBase?[Drops];
    private int _drops, _next;

    protected override void Skills()
    {
        Brings("Umbrella");
        for (int i = 0; i < Drops; i++) FxManager.Instance.PreloadFx(Drop + i);
        Skill(0).Aims().KeepsFacing().KeepsFalling().Pays(Cost.AtStart).Plays("crouched").Holds("Umbrella").Starts(() =>
        {
            Says(0);
            Hero.SetSpeed(0, (int)(Lift * Motion.JumpSpeed));
        }).Ends(Rises)
            .Next("flies").ClosesIn()
            .Next("swipes").Hits().Starts(() =>
            {
                Effect("fxuse_umber_000", Here);
                // He stays up there until he has struck.
                Hero.IgnoreGravity = true;
            }).Ends(StrikeTime).KeysEndItAfter(Cuts);
        Skill(1, onRelease: true).KeepsFacing().Pays(Cost.ByHand).Plays("breathes").Holds("Umbrella").Starts(TurnToAimTarget).Speaks().After(Rains, () =>
        {
            Surround();
            OpenNextStep();
        }).Ends(RainTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Guards(1);
        Release(1, LetGo, step: 1);
    }

    /// <summary>He needs no hand for it, and goes on with whatever he does.</summary>
    private void LetGo()
    {
        PlayVoiceSE(Voice.SKILL3);
        KeepDrops(0);
        (_drops, _next) = (Drops, 0);
        for (int i = 0; i < Drops; i++) _seen[i] = FxManager.Instance.PlayReturn<FxBase>(Drop + i, Hero.Transform, Quaternion.Identity);
        Hero.Passives.RemoveComboSkillBuff(Hero.PlayerSkills[1].FastBulletDatas[1].n_ID);
    }

    private void KeepDrops(int left)
    {
        for (int i = left; i < Drops; i++)
        {
            if (_seen[i] is { IsEnd: false } drop) drop.StopEmittingBackToPool(Fades);
            _seen[i] = null;
        }
        _drops = left;
    }

    public override void ControlCharacterDead()
    {
        base.ControlCharacterDead();
        KeepDrops(0);
    }

    public override bool Board(RideBaseObj ride)
    {
        if (!base.Board(ride)) return false;
        KeepDrops(0);
        return true;
    }

    protected override void OnLogicUpdate()
    {
        if (_drops == 0 || _next-- > 0) return;
        VarnoCharacter hero = Hero;
        WeaponStruct slot = hero.PlayerSkills[1];
        SKILL_TABLE drop = slot.FastBulletDatas[1];
        ShootRow(slot, drop, Middle, WayOf(drop));
        _next = DropTicks;
        KeepDrops(_drops - 1);
    }
}
