namespace Varno.Content.Heroes;

/// <summary>His old self: a blade with a shield behind it, and a comet. When he jumps against a ceiling he hangs there until he wants to go anywhere, or something draws him up or down.</summary>
public class Upstairs : HeroController
{
    private const float Raises = 0.263f, StrikesAt = 0.64f, Lasts = 0.733f, Reach = 0.1f, Height = 1.4f;
    /// <summary>Each of these keys lets him come down.</summary>
    private bool ComesDown => Hero.Keys is var keys && (keys.IsHeld(ButtonId.LEFT) || keys.IsHeld(ButtonId.RIGHT) || keys.IsHeld(ButtonId.DOWN) || keys.IsHeld(ButtonId.SELECT));

    private bool _hangs, _dashes;

    protected override void Skills()
    {
        ComesAs("ch001_000", until: 0.4f);
        Skill(0).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("cuts").Holds("Blade").Speaks().After(Raises, () =>
        {
            Surround(byLink: true);
            BuffSelf();
        }).After(StrikesAt, StrikeAhead).Ends(Lasts);
        HeldGun(1, Voice.SKILL2, Vermil.Charge);
    }

    /// <summary>One shield at a time.</summary>
    protected override bool CheckCanTriggerSkill(int slot) => (slot != 0 || !IsSurrounded(0)) && base.CheckCanTriggerSkill(slot);

    protected override void OnLogicUpdate()
    {
        VarnoCharacter hero = Hero;
        // From up there he dashes along the ceiling once. The end of that lets him fall.
        bool dashes = _hangs && hero.CurMainStatus == MainStatus.AIRDASH;
        // For a stroke of a blade he lets go.
        bool strikes = Slashes.GetSlashType(hero.CurMainStatus, hero.CurSubStatus) != SlashType.None;
        bool canHang = !(_hangs && strikes) && (dashes || !_dashes && hero.CurMainStatus is MainStatus.JUMP or MainStatus.FALL or MainStatus.WALLKICK)
            && (_hangs || !hero.Keys.IsHeld(ButtonId.DASH)) && !ComesDown && !hero.Motion.IsDrawn;
        bool hangs = canHang && (_hangs ? hero.Keys.Of(ButtonId.JUMP) != ButtonStatus.PRESSED && hero.Controller.SolidMeeting(0, Reach + Low).Found : hero.Controller.Collisions.above);
        if (hangs == _hangs && dashes == _dashes) return;
        _dashes = dashes;
        if (_hangs && !hangs) hero.Dash.UseDashChance();
        if (hangs && !_hangs) PlaySkillSE("ver_sticks");
        Hang(hangs);
        if (hangs && !dashes)
        {
            if (strikes) hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
            hero.SetSpeed(0, 0);
            hero.Dash.ResetDashChance();
        }
        // Whatever he begins up there floats by itself.
        if (hero.CurMainStatus is not (MainStatus.SKILL or MainStatus.GIGA_ATTACK)) hero.IgnoreGravity = hangs;
    }

    /// <summary>In a dash his body is lower than the ceiling on which he still hangs.</summary>
    private float Low => Hero.Motion.BodyHeight - Hero.Controller.Collider2D.Size.Y;

    protected override void PutAway() => Hang(false);

    private void Hang(bool hangs)
    {
        _hangs = Hero.Animator.IsUpsideDown = Hero.Controller.UseSticky = hangs;
        Hero.UpdateDirection();
    }

    public override int JumpSpeed() => base.JumpSpeed() * 11 / 10;
    /// <summary>His boots stick to walls, too.</summary>
    public override int WallSlideGravity() => 0;

    /// <summary>His soles are on the ceiling.</summary>
    public override void Pose()
    {
        if (!_hangs) return;
        Hero.Animator._modelShift.Y = Height;
        if (!_dashes) Hero.AnimationParams.AnimateUpperID = HumanBase.AnimateId.ANI_STAND;
    }
}
