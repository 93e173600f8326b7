using static Varno.Content.Mobs.EM062_Controller.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Butterdish Beetle that is tied shut: it only flies its round. Its lid keeps off what comes from ahead, for good.</summary>
public class EM111_Controller : EM062_Controller
{
    protected override void Statuses() => On(Fly, "idle_loop").Each(FlyOn);

    public override int Hurt(HurtPassParam hit) => hit.S_Direction.X * Side < 0 ? Hp : base.Hurt(hit);
}
