namespace Varno.Battle;

/// <summary>What a hero has lost since he stood up last, by how one gets out of the way of it. Whoever has fallen reads what would have helped most.</summary>
public sealed class Blows
{
    /// <summary>Thousandths of a unit a second: faster than that somebody charges or comes down.</summary>
    private const int Quick = 4000;
    private const float Steep = 0.5f;

    private readonly Dictionary<string, int> _lost = [];

    /// <summary>A key.</summary>
    public string Advice => _lost.Count == 0 ? "FALL_MOVE" : _lost.MaxBy(static kind => kind.Value).Key;

    internal void Forget() => _lost.Clear();

    public void Note(BulletBase blow, int lost) => Note(WayOut(blow), lost);
    public void NotePit(int lost) => Note("FALL_PIT", lost);
    private void Note(string way, int lost) => _lost[way] = _lost.GetValueOrDefault(way) + lost;

    private static string WayOut(BulletBase blow)
    {
        var foe = blow.refPBMShooter?.SOB as EnemyControllerBase;
        VInt3 speed = foe?.Motion.Velocity ?? VInt3.zero;
        bool isBody = blow is CollideBullet { IsPooled: false };
        if (isBody ? speed.y < -Quick : blow.Direction.Y < -Steep) return "FALL_ABOVE";
        if (blow.IsBursting || blow is CollideBullet { IsPooled: true }) return "FALL_MOVE";
        if (!isBody) return blow.GetTrackingData is null ? "FALL_SHOT" : "FALL_FOLLOW";
        bool charges = Math.Abs(speed.x) > Quick;
        // Nobody dashes through other foes.
        if (blow is CollideBullet { SparesDashing: false }) return charges ? "FALL_RUSH" : "FALL_NEAR";
        return foe is { IsWarden: false } ? "FALL_HELPER" : charges ? "FALL_CHARGE" : "FALL_WARDEN";
    }
}
