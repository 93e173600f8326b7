namespace Varno.Content.Heroes;

/// <summary>A spell at once. The weather in the house has three moods, and nobody asks which.</summary>
public class FayenLamp : HeroController
{
    private const float SpellTime = 0.7f, MoodTime = 0.9f;
    private static readonly string[] Moods = ["fxuse_fayenlamp_001", "fxuse_fayenlamp_002", "fxuse_fayenlamp_003"];

    private readonly bool[] _isIn = new bool[Moods.Length];

    protected override void Skills()
    {
        Brings("Lamp", Occasion.Arrives, to: 0.8f);
        Throws(0, 0, SpellTime, SpellTime).Holds("Lamp");
        Skill(1).KeepsFacing().Pays(Cost.AtStart).Plays("breathes").Holds("Lamp").Starts(() =>
        {
            Says(1);
            PlayUseSE(Row);
            if (!Hero.IsLocalPlayer) return;
            int mood = VarnoBattleUtility.Random(0, Moods.Length);
            Hero.selfBuffManager.AddBuff(Row.n_CONDITION_ID + mood, 0, 0, Row.n_ID);
            // One sees it also when it is the same one again.
            _isIn[mood] = false;
        }).Ends(MoodTime);
    }

    /// <summary>Everybody sees the mood that the house is really in.</summary>
    protected override void OnLogicUpdate()
    {
        int first = Hero.PlayerSkills[1].BulletData!.n_CONDITION_ID;
        for (int mood = 0; mood < Moods.Length; mood++)
        {
            bool isIn = Hero.selfBuffManager.CheckHasEffectByCONDITIONID(first + mood, 0);
            if (isIn && !_isIn[mood]) Effect(Moods[mood], Hero.Transform);
            _isIn[mood] = isIn;
        }
    }
}
