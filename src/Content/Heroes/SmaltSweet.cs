namespace Varno.Content.Heroes;

/// <summary>Love letters that stick. When he says so all of them open at once.</summary>
public class SmaltSweet : HeroController
{
    private const int Letter = (int)PerBuffManager.BUFF_TYPE.DEBUFF_JEIS_VALENTINE_MARKED;
    private const float ThrowsAt = 0.15f, Rests = 0.35f, Whirls = 0.2f, WhirlTime = 0.6f;

    /// <summary>Whom his letters have met, on his own device.</summary>
    private readonly HashSet<StageObjBase> _readers = [];

    protected override void Skills()
    {
        Transform beak = ShootPoint(0, 0.5f, 1.2f);
        Skill(0, onRelease: true).Aims().Holds("Quill").Pays(Cost.ByHand).Speaks().After(ThrowsAt, () =>
        {
            Shoot(beak, onHit: met =>
            {
                if (Who(met) is { } reader) _readers.Add(reader);
            });
            TellUse();
            OpenNextStep();
        }).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(0, step: 1, onRelease: true).KeepsFacing().PlaysAimed("skill").Holds("Quill").Starts(TurnToAimTarget).Speaks().After(0, () =>
        {
            Effect("fxuse_smaltsweet_000", beak.Position);
            foreach (StageObjBase who in _readers.Where(HasLetter))
            {
                who.selfBuffManager.RemoveMarkedEffect(Hero.PlayerSkills[0].BulletData!.n_CONDITION_ID, Hero.sNetSerialID);
                ShootOne(who.AimPosition);
            }
            _readers.Clear();
            Pay();
            OpenNextStep();
        }).KeysEndItAfter(0, BreakBy.OtherKeys);
        Throws(1, Whirls, WhirlTime, Rests).KeepsFacing().AimsAnew().Plays("thrust").Holds("Quill");
    }

    private bool HasLetter(StageObjBase who) => Exists(who) && who.IsAlive() && who.selfBuffManager.CheckHasMarkedEffect(Letter, Hero.sNetSerialID, out _);
}
