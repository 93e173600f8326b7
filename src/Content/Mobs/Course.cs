namespace Varno.Content.Mobs;

/// <summary>A course of a long meal: it is put on the table, gets warm for half a second, and leaves when the table is cleared.</summary>
public abstract class Course : PhasedEnemy
{
    private const float Warms = 0.5f;

    [Part("CollideBullet")] private readonly CollideBullet _body = null!;

    protected Course() => (AimPoint, Entrance) = (new(0, 0.5f, 0), ("fxborn_course_000", Warms));

    protected override void OnSpawned()
    {
        Arm(_body, 0);
        PlaySE("BossSE04", "bs039_preigei04");
    }
}
