using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Wardens who don't fall from the sky.</summary>
public sealed class EntranceTests : WardenFixture
{
    private enum Any { Idle }

    /// <summary>Seconds that fall and landing take at most.</summary>
    private const float Fall = 1.8f;

    [Theory]
    [InlineData(1961)]
    [InlineData(2934)]
    [InlineData(2961)]
    [InlineData(3901)]
    [InlineData(6901)]
    [InlineData(6921)]
    [InlineData(6931)]
    [InlineData(6951)]
    [InlineData(6961)]
    [InlineData(7901)]
    [InlineData(7911)]
    [InlineData(7921)]
    [InlineData(7931)]
    [InlineData(7951)]
    [InlineData(7961)]
    [InlineData(8001)]
    [InlineData(8011)]
    [InlineData(8031)]
    [InlineData(8611)]
    [InlineData(8621)]
    [InlineData(8721)]
    [InlineData(8731)]
    [InlineData(8741)]
    [InlineData(8751)]
    [InlineData(8821)]
    [InlineData(8831)]
    [InlineData(9321)]
    [InlineData(9331)]
    [InlineData(9341)]
    [InlineData(9371)]
    [InlineData(9381)]
    [InlineData(9391)]
    public void An_entrance_is_short_and_whoever_misses_it_meets_the_same_Warden(int id)
    {
        string whole = Look(Comes(id));
        PhasedEnemy seen = Enters(id, "seen"), missed = Enters(id, "missed");
        bool stands = false;
        seen.BossIntro(() => stands = true);
        Frames(12);
        // For everybody else the fight has begun.
        missed.UpdateStatus((int)Any.Idle, "", null);
        Assert.Equal(whole, Look(missed));
        bool floats = missed.Motion.IgnoreGravity;
        Until(() => stands, Fall);
        seen.Unlock();
        Until(() => seen.Is(Any.Idle), 6);
        Assert.Equal(whole, Look(seen));
        Assert.Equal(floats, seen.Motion.IgnoreGravity);
    }

    [Theory]
    [InlineData(2921)]
    [InlineData(4931)]
    public void Nobody_aims_at_somebody_whom_nobody_can_hurt_yet(int id)
    {
        PhasedEnemy boss = Enters(id, "seen");
        bool stands = false;
        boss.BossIntro(() => stands = true);
        Until(() => stands, 3);
        boss.Unlock();
        for (int i = 0; i < 30; i++)
        {
            Frames(6);
            Assert.False(boss.AllowAutoAim);
        }
    }

    private PhasedEnemy Enters(int id, string name)
    {
        var boss = PoolManager.Instance.GetPoolObj<PhasedEnemy>(Ready(id).s_MODEL)!;
        boss.sNetSerialID = name;
        boss.UpdateEnemyID(id);
        boss.SetPositionAndRotation(new(3, 0, 0), true);
        boss.SetActive(true);
        return boss;
    }

    /// <summary>Which parts of his model can be seen.</summary>
    private static string Look(PhasedEnemy boss) => string.Join(' ', boss.Transform.Find("model")!.SceneObject.GetAllBelow<Transform>(includeOff: true).Where(static part => !part.SceneObject.IsOn).Select(static part => part.SceneObject.Name));
}
