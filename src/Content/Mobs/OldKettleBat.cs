using static Varno.Content.Mobs.KettleBat.EmState;

namespace Varno.Content.Mobs;

/// <summary>An old Kettle Bat that looks for nobody any more: it hangs where it was put and drips by the clock.</summary>
public class OldKettleBat : KettleBat
{
    private const int Boils = 41;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Motion.IsFixed = true;
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(INIT, "idle_loop").Enter(Stop).Until(static () => true).Then(IDLE_ARMOR);
        On(IDLE_ARMOR, "run_loop").Enter(Ready).Ticks(Boils).Then(PRE_SKL_01);
    }
}
