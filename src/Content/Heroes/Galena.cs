namespace Varno.Content.Heroes;

/// <summary>CH128. A pocket knife with a gun and a blade. Each comes in two sorts, and the player chooses.</summary>
public class Galena : HeroController
{
    private const int Straight = 22701, Spread = 22702, Close = 22711, Long = 22712;
    private const float Opens = 0.05f, ShotTime = 0.667f, ShotRests = 0.3f, First = 0.27f, Second = 0.55f, CutTime = 1, CutRests = 0.75f;

    public override void SlotsReady()
    {
        InitEnhanceSkill(0, Straight, Spread, Straight, Straight);
        InitEnhanceSkill(1, Close, Long, Close, Close);
    }

    protected override void Skills()
    {
        Throws(0, Opens, ShotTime, ShotRests).Holds("Barrel");
        Skill(1).Aims().KeepsFacing().Plays("slices").Holds("Blade").Starts(() => Says(1)).Acts(First, Cut).Acts(Second, Cut).Ends(CutTime).Breaks(CutRests, BreakBy.AnyKey);
    }

    /// <summary>The long blade flies, so it mustn't start in the floor.</summary>
    private void Cut() => Shoot((Row.n_ID == Long ? _refEntity.AimPosition : _refEntity.Transform.Position) + Ahead);
}
