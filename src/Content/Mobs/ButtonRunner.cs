namespace Varno.Content.Mobs;

/// <summary>Hops each time that it touches the ground, which is cold.</summary>
public class ButtonRunner : HoopHopper
{
    public ButtonRunner() => Spring = ("EnemySE02", "em030_pumpkin01");

    protected override void OnCreated()
    {
        base.OnCreated();
        AllowAutoAim = false;
    }
}
