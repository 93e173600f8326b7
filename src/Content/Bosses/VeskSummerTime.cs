using static Varno.Content.Bosses.Vesk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Vesk, put forward by an hour. Wherever he turns up beside somebody, others who are early come, too, and at the end he looks once more at what time it is.</summary>
public sealed class VeskSummerTime : Vesk
{
    private const float Looks = 1.2f;

    protected override string Here => "vesk_early";
    protected override string Calls => "vesk_calls_early";
    protected override string Again => "fxuse_vesk_summer";

    protected override void Statuses()
    {
        base.Statuses();
        Dies(Die, "hurt_loop").Enter(() => { TakeBack(); Sound("vesk_late"); }).For(Looks).Then(1);
        On(Die, 1, "dead").At(0.4f, Explode);
    }

    /// <summary>He is already where he will be.</summary>
    protected override void LeavePicture() { }
}
