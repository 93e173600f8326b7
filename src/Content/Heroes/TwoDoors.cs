namespace Varno.Content.Heroes;

/// <summary>Light falls out of the left door, and something heavy out of the right one, which bangs.</summary>
public class TwoDoors : HeroController
{
    private const float Opens = 0.08f, Rests = 0.54f;

    protected override void Skills()
    {
        HidesHealthAtFirst();
        Open(0, 1);
        Open(1, 1);
    }

    private void Open(int slot, float height)
    {
        Transform door = ShootPoint(slot, 0.5f, height);
        Skill(slot, onRelease: slot == 0).Aims().KeepsFacing().AimsAnew().Plays("bursts").Speaks().At(Opens, () => Shoot(door)).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
