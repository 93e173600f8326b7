namespace Varno.Content.Heroes;

/// <summary>CH046. A spell at once. The weather in the house has three moods, and nobody asks which.</summary>
public class FayenLamp : HeroController
{
    private const float SpellTime = 0.7f, MoodTime = 0.9f;
    private static readonly string[] Moods = ["fxuse_fayenlamp_001", "fxuse_fayenlamp_002", "fxuse_fayenlamp_003"];

    protected override void Skills()
    {
        Throws(0, 0, SpellTime, SpellTime);
        Skill(1).KeepsFacing().Pays(Cost.AtStart).Plays("breathes").Starts(() =>
        {
            Says(1);
            int mood = VarnoBattleUtility.Random(0, Moods.Length);
            if (_refEntity.IsLocalPlayer) _refEntity.selfBuffManager.AddBuff(Row.n_CONDITION_ID + mood, 0, 0, Row.n_ID);
            Effect(Moods[mood], _refEntity.Transform);
        }).Ends(MoodTime);
    }
}
