namespace Varno.Content.Heroes;

/// <summary>A bow on her arm, with the bolts that the player has chosen; one of them she draws for a while, and it bursts far out. Whoever hits her while she waits is shot when the key comes up.</summary>
public class LongReach : HeroController
{
    private const int Plain = 17101, Three = 17102, Blunt = 17103, Drawn = 17104, LastChoice = 3;
    private const float Lets = 0.667f, LetRests = 0.28f,
        Answered = 0.32f, Slides = 0.37f, Stands = 0.82f, AnswerTime = 1.133f, AnswerRests = 0.83f, Recoil = 0.8f, Push = 0.1f;

    private bool _draws;

    public override void SlotsReady() => _draws = InitEnhanceSkill(0, Plain, Three, Blunt, Drawn) == LastChoice;

    protected override void Skills()
    {
        Brings("Whip", Occasion.Leaves, from: 0.45f, to: 0.95f);
        Transform bow = ShootPoint(1, 0.6f, 1.1f);
        SkillPhase shot = Throws(0, 0.18f, 0.867f, 0.36f, 0.6f, 1.1f), draw = Keyless(0).Aims().PlaysAimed("draws").Trails("draws_longreach").Speaks();
        draw.Until(() => Passed * GameLogicUpdateManager.m_fFrameLenMS > Row.n_FIRE_SPEED)
            .Next(0, 0, 0).PlaysAimed("lets").Starts(TurnToAimTarget).Starts(() =>
            {
                Play360ShootEft("fxuse_longreach_001", bow.Position);
                ShootOne(Middle + Hero.ShootDirection * (Row.f_DISTANCE / 2), Hero.ShootDirection);
                Slide(Push);
            }).After(LetRests, () => Slide(0)).Ends(Lets).KeysEndItAfter(LetRests, BreakBy.AnyKey);
        Release(0, () => Start(0, _draws ? draw : shot));
        // The bolt throws her back.
        StrikesBack(1, "thrust", onRelease: true).PlaysAimed("answers").Starts(() =>
        {
            PlayVoiceSE(Voice.SKILL3);
            Effect("fxuse_longreach_000", bow);
        }).After(Answered, () => Shoot(bow, Hero.ShootDirection)).After(Slides, () =>
        {
            // In the air she falls as she slides.
            Hero.IgnoreGravity = false;
            Slide(Recoil);
        }).After(Stands, () => Slide(0)).Ends(AnswerTime).KeysEndItAfter(AnswerRests, BreakBy.AnyKey);

        void Slide(float times) => Hero.SetHorizontalSpeed((int)(times * -(int)Hero.direction * Motion.WalkSpeed));
    }

    /// <summary>The answer can be aimed while she waits with the key held.</summary>
    public override bool IsAimed(int slot) => slot == 1 || base.IsAimed(slot);
}
