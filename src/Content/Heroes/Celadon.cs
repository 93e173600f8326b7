namespace Varno.Content.Heroes;

/// <summary>Leaps up through foes with the blade ahead, and thumps the ground so hard that everybody around feels it.</summary>
public class Celadon : HeroController
{
    private const float TakesOff = 0.7f, Thumps = 0.38f;
    /// <summary>Each hit holds him for a moment and takes a tenth of his speed; the last one ends the leap.</summary>
    private const int MostHits = 5;
    /// <summary>Whoever has this condition of his comes along.</summary>
    private const int Carries = 112;

    [Part("HandMesh_R")] private readonly Transform _hand = null!;
    [Part("Bip")] private readonly Transform _body = null!;

    private int _hits;
    private bool _isStrong;

    protected override void Skills()
    {
        Brings("Saucer", Occasion.Wins, from: 0.64f);
        OnHitPauseStateChangedEvent += GoOn;
        Skill(0).OnGround().KeepsFacing().KeepsFalling().Pays(Cost.AtStart).Starts(Draw).Trails(() => _isStrong ? 1 : 0, "draws_celadon", "draws_more_celadon").Until(() => Hero.CurrentFrame > TakesOff)
            .Next(67, 67, 67).Trails(() => _isStrong ? 1 : 0, "fxuse_risingplate_000", "fxuse_risingplate_001").Starts(Leap).Each(Feel).Until(() => Hero.Velocity.y < 1 || _hits >= MostHits)
            .Finally(() =>
            {
                Hero.SetHorizontalSpeed(0);
                Hero.ReleaseJack = true;
            });
        Skill(1).OnGround().KeepsFacing().Starts(() => PlayVoiceSE(Voice.SKILL3)).At(Thumps, () =>
        {
            Effect("fxuse_thump_000", _hand.Position with { Y = Hero.Transform.Position.Y });
            Shoot(_body, Vector3.UnitY);
        });
    }

    private void Draw()
    {
        (_hits, _isStrong, Hero.ReleaseJack) = (0, Running.Reload_index > 0, false);
        Says(0);
        if (Running.MeleeBullet is not { } blade) return;
        blade.StopsInSkill = true;
        Hero.Slashes.ActivateMeleeAttack(Running, SlashType.Skill, Row);
        blade.HitCallback = Carry;
    }

    /// <summary>In a duel his rival goes up with him.</summary>
    private void Carry(object? met)
    {
        if ((met as Collider2D)?.SceneObject.Get<StageObjParam>()?.tLinkSOB is VarnoCharacter rival) rival.selfBuffManager.AddBuff(Carries, 0, 0, 0, sAdderID: Hero.sPlayerID);
    }

    private void Leap()
    {
        VarnoCharacter hero = Hero;
        hero.SetSpeed((int)hero.direction * Motion.WalkSpeed, (int)MathF.Round(hero.Motion.JumpSpeedEx * 1.1f));
        // Between two pictures the wind-up may be over.
        hero.Slashes.Open();
        // The thump's help is used up.
        if (_isStrong) hero.Passives.RemoveComboSkillBuff(Row.n_ID);
    }

    private void Feel()
    {
        if (Hero.IsHitStop) StartHitPause(VarnoBattleUtility.HitStopTime);
    }

    private void GoOn(bool holds)
    {
        if (holds) return;
        _hits++;
        Hero.IsHitStop = false;
        Hero.SetSpeed(0, Hero.Velocity.y / 100 * 90);
    }
}
