using static Varno.Content.Bosses.Kluk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Kluk in somebody's garden, without her nest. Beaten, she goes through the glass and lies there: one can stand on her.</summary>
public sealed class KlukOverTheHotbed : Kluk
{
    [Part("Wreck")] private readonly Transform _wreck = null!;

    protected override float Hovers => NowPos.Y;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        _wreck.SceneObject.IsOn = false;
        (Motion.IgnoreGravity, AllowAutoAim) = (true, true);
        StartFight();
    }

    protected override void Statuses()
    {
        base.Statuses();
        Omits(Egg);
    }

    /// <summary>She has no room of her own: whoever is farther off doesn't see her yet.</summary>
    protected override VarnoCharacter? NextTarget() => NearestHero();

    protected override Enum NextMove() => Vary(static () => VarnoBattleUtility.Random(0, 2) == 0 ? Mgun : Missile);

    protected override void Ends()
    {
        CallItsEvent();
        (Activate, AllowAutoAim, Controller.Collider2D.ComponentEnabled, _wreck.SceneObject.IsOn) = (false, false, false, true);
    }
}
