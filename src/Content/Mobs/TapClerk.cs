using static Varno.Content.Mobs.TapClerk.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Turns through four positions and shoots to both sides in each, whoever is there.</summary>
public class TapClerk : PhasedEnemy
{
    public enum MainStatus { Shoot, Turn }

    private const int Positions = 4, Slanting = 0, Level = 1;

    [Part("Turret")] private readonly Transform _tap = null!;

    public TapClerk() => AimPoint = new(0, 0.45f, 0);

    protected override bool Snipes => true;

    protected override void OnSpawned()
    {
        Motion.IsFixed = true;
        Go(Turn);
    }

    protected override void Statuses()
    {
        for (int i = 0; i < Positions; i++)
        {
            int rise = i % 2;
            On(Shoot, i, $"shoot{rise}").Sounds("clerk_tap").At(0.4f, () => Both(rise)).Then(Turn, i);
            On(Turn, i, $"turn{rise}").Then(Shoot, (i + 1) % Positions);
        }
    }

    private void Both(int rise)
    {
        int slot = rise == 0 ? Level : Slanting;
        Fire(slot, _tap, new(-1, rise, 0));
        Fire(slot, _tap, new(1, rise, 0));
    }
}
