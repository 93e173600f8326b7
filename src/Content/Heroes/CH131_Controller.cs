namespace Varno.Content.Heroes;

/// <summary>His old self: a blade with a shield behind it, and a comet. Whoever jumps against a ceiling hangs there until he has enough.</summary>
public class CH131_Controller : HeroController
{
    private const float Raises = 0.263f, Strikes = 0.4f, Lasts = 0.733f, Rests = 0.58f, HangTime = 3;

    private float _hung;

    protected override void Skills()
    {
        Skill(0).Aims().KeepsFacing().Plays("cuts").Starts(() => Says(0)).Acts(Raises, BuffSelf).Acts(Strikes, () => Shoot(_refEntity.Transform.Position + Ahead)).Ends(Lasts).Breaks(Rests, BreakBy.AnyKey);
        Buster(1, Voice.SKILL2, new("SkillSE_VERMIL", "ver_charge_lp", "ver_charge_stop"));
    }

    /// <summary>The way up has to be held, or he lets go.</summary>
    protected override void OnLogicUpdate()
    {
        VarnoCharacter hero = _refEntity;
        bool touches = hero.Controller.Collisions.above && hero.Keys.IsHeld(ButtonId.UP) && hero.CurMainStatus is MainStatus.JUMP or MainStatus.FALL;
        _hung = touches ? _hung + GameLogicUpdateManager.m_fFrameLen : Grounded ? 0 : _hung;
        if (touches && _hung < HangTime) hero.SetSpeed(hero.Velocity.x, 1);
    }
}
