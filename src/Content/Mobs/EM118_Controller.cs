namespace Varno.Content.Mobs;

/// <summary>Hops each time that it touches the ground, which is cold.</summary>
public class EM118_Controller : EM014_Controller
{
    public EM118_Controller() => Spring = ("EnemySE02", "em030_pumpkin01");

    protected override void OnCreated()
    {
        base.OnCreated();
        AllowAutoAim = false;
    }
}
