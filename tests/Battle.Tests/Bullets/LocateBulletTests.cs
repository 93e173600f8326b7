/*
 * Fires a LocateBullet to the left, sends it to (1, 4) with SetEndPos, and checks that it waits
 * there harmless before it bursts.
 */
namespace Varno.Battle.Tests;

/// <summary>A shot that flies out, turns to a place and bursts there after a while.</summary>
public class LocateBulletTests : BulletFixture
{
    [Fact]
    public void It_waits_at_its_place_and_then_hits_everybody_there_at_once()
    {
        PoolManager.Instance.CreatePoolBaseLocal(new SceneObject("seeker").Add<LocateBullet>(), "seeker", 1);
        // The near one begins at 1.75, only 0.75 from that place and so within the range of 1.5.
        Target near = Put(2, 4), far = Put(6);
        var shot = (LocateBullet)Shoot(Row(r => (r.s_MODEL, r.f_DISTANCE, r.f_RANGE) = ("seeker", 2, 1.5f)), -Vector3.UnitX);
        shot.SetEndPos(new(1, 4, 0));
        Until(() => shot.isHasArrived, 2);
        Assert.True(Vector3.Distance(shot.Transform.Position, new(1, 4, 0)) < 0.3f);
        Frames(120);
        Assert.Equal((0, false), (near.Lost.Count, shot.bIsEnd));
        Until(() => shot.bIsEnd, 3);
        Assert.Equal([100], near.Lost);
        Assert.Empty(far.Lost);
    }
}
