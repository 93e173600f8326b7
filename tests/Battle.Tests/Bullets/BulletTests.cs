/*
 * Checks plain shots and standing areas by what their targets lose and which numbers are shown.
 * Most tests place targets and walls, fire one row, let frames pass until the shot has ended, and
 * compare the counts. Shots start at (0, 0) and fly to the right unless a test says otherwise, and
 * a row that changes nothing deals 100 and flies 8 far. Lost and Shown grow throughout a test, so
 * later checks in the same test compare totals.
 */
namespace Varno.Battle.Tests;

public sealed class BulletTests : BulletFixture
{
    [Fact]
    public void AShotHitsTheFirstItMeetsAndGoesHome()
    {
        // Both lie within its reach of 8, so it is the first hit that spares the second target,
        // not the distance.
        Target near = Put(3), far = Put(5);
        BulletBase shot = Shoot(Row(), Right);
        Until(() => shot.bIsEnd, 2);
        Assert.Equal([100], near.Lost);
        Assert.Empty(far.Lost);
        Assert.Equal(["100 Normal"], Shown);
    }

    /// <summary>In one frame it flies past several things, some older than others.</summary>
    [Theory, InlineData(15), InlineData(30), InlineData(60)]
    public void ItMeetsWhatLiesFirstOnItsWayHoweverLongAFrameIs(int pictures)
    {
        // The start shifts by 0.2 each round, so that the edges of the frames fall at other
        // places. At 15 frames a second and a speed of 30, one frame covers 2 units, more than the
        // way from the first target to the one behind the wall.
        for (float x = 3; x < 4; x += 0.2f)
        {
            // Made from far to near, so going by age would give the wrong order. The wall fills x
            // + 0.5 to x + 1.5, just between the second target and the one behind.
            Target behind = Put(x + 1.8f), second = Put(x + 0.2f);
            Wall(x + 1, 0, 1, 4);
            Target first = Put(x);
            // A force of 100 is spent on the first target.
            BulletBase shot = Shoot(Row(r => (r.n_SPEED, r.n_THROUGH, r.n_THROUGH_DAMAGE) = (30, 100, 100)), Right);
            while (!shot.bIsEnd) Frames(1, 1f / pictures);
            Assert.Equal([1, 0, 0], Hits(first, second, behind));
            // A force of 900 would be enough for all three, so here it is the wall that stops it.
            // The counts include the first shot, hence 2, 1, 0.
            shot = Shoot(Row(r => (r.n_SPEED, r.n_THROUGH, r.n_THROUGH_DAMAGE) = (30, 900, 100)), Right);
            while (!shot.bIsEnd) Frames(1, 1f / pictures);
            Assert.Equal([2, 1, 0], Hits(first, second, behind));
            foreach (Target one in new[] { first, second, behind }) EngineObject.Remove(one.SceneObject);
            // The next round builds its own wall, and the old one must not stand in its way.
            EngineObject.Remove(Scenes.FindObject("wall"));
            Frames();
        }
    }

    /// <summary>However old they are: other games have made them in another order.</summary>
    [Theory, InlineData("a", "b"), InlineData("b", "a")]
    public void OfTwoInOnePlaceItHitsTheSameOneInEveryGame(string older, string younger)
    {
        // Same place, same distance: the lower sNetSerialID has to decide. Both orders of age are
        // tried, so that age cannot pass for the reason.
        Target one = Put(3), other = Put(3);
        (one.sNetSerialID, other.sNetSerialID) = (older, younger);
        BulletBase shot = Shoot(Row(), Right);
        Until(() => shot.bIsEnd, 2);
        Assert.Equal("a", Assert.Single(new[] { one, other }, target => target.Lost.Count > 0).sNetSerialID);
    }

    [Fact]
    public void ItsShooterIsForgottenWithIt()
    {
        // Shots are used again, so a sound source lent by a shooter must be given back at the end.
        // Afterwards the shot's source is the one on its own object.
        SoundEmitter his = new SceneObject("shooter").Add<SoundEmitter>();
        BulletBase shot = Shoot(Row(), Right, before: b => b.SoundSource = his);
        Assert.Same(his, shot.SoundSource);
        Until(() => shot.bIsEnd, 2);
        Assert.Same(shot.SceneObject, shot.SoundSource.SceneObject);
    }

    [Fact]
    public void ItPassesWhoIsInItsWayUntilItsForceIsSpent()
    {
        // A force of 200 lasts for two targets, and the second gets 50 percent: 100, then 50, then
        // nothing for the other two.
        Target[] row = [Put(2), Put(3), Put(4), Put(5)];
        BulletBase shot = Shoot(Row(r => (r.n_THROUGH, r.n_THROUGH_DAMAGE) = (200, 50)), Right);
        Until(() => shot.bIsEnd, 2);
        Assert.Equal([[100], [50], [], []], row.Select(target => target.Lost.ToArray()));
    }

    [Fact]
    public void ItShowsEachHitOnce()
    {
        EffectLibrary.Read("test.effect", "spark life=9 | flash t=.1");
        // Three are held ready for two hits, so one spark too many would show in the count.
        FxManager.Instance.PreloadFx("spark", 3);
        Frames(2);
        Put(2);
        Put(3);
        BulletBase shot = Shoot(Row(r => (r.n_THROUGH, r.n_THROUGH_DAMAGE, r.s_HIT_FX) = (900, 100, "spark")), Right);
        Until(() => shot.bIsEnd, 2);
        // The sparks outlast the shot, so those still running are as many as were made.
        Assert.Equal(2, Scenes.FindAll<FxBase>().Count(fx => !fx.IsEnd));
    }

    /// <summary>
    /// A solid wall lets ThroughWall pass, but a wall with a StageHurtObj stops it all the same.
    /// For that one the row needs Ignore_StageHurtObj.
    /// </summary>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData((int)BulletBase.BulletFlag.ThroughWall, false, true)]
    [InlineData((int)BulletBase.BulletFlag.ThroughWall, true, false)]
    [InlineData((int)BulletBase.BulletFlag.Ignore_StageHurtObj, true, true)]
    public void AWallStopsItUnlessItsRowSaysOtherwise(int flag, bool breaks, bool passes)
    {
        Wall(2, 0, 0.5f, 4);
        if (breaks) Scenes.FindObject("wall")!.Add<StageHurtObj>();
        Target behind = Put(4);
        BulletBase shot = Shoot(Row(r => r.n_FLAG = flag), Right);
        Until(() => shot.bIsEnd, 2);
        Assert.Equal(passes, behind.Lost.Count > 0);
    }

    [Theory]
    [InlineData(0.25f, 0)]
    [InlineData(0.8f, 1)]
    public void AWideShotHitsWhoeverItBrushesAndFliesAlongTheFloor(float radius, int hits)
    {
        Wall(4, -1, 12, 1);                                               // half a unit below its way
        // The lower edge of the target beside the way is at 0.6: a radius of 0.25 stays below it,
        // one of 0.8 reaches it. The wide shot also dips into the floor, whose top is at -0.5, and
        // must still get to the target at 6.
        Target beside = Put(3, 1.6f), ahead = Put(6);
        BulletBase shot = Shoot(Row(r => (r.n_THROUGH, r.n_THROUGH_DAMAGE) = (900, 100)), Right, before: b => ((BasicBullet)b).DefaultRadiusX = ((BasicBullet)b).DefaultRadiusY = radius);
        Until(() => shot.bIsEnd, 2);
        Assert.Equal((hits, 1), (beside.Lost.Count, ahead.Lost.Count));
    }

    /// <summary>12 ticks, one more in which it is over, and maybe one until the next frame.</summary>
    [Fact]
    public void ItComesBackAndMayHitTwice()
    {
        // He stands between the start and the turning point at 5, so the shot passes him on its
        // way out and again on its way back.
        Target target = Put(3);
        float end = -1;
        BulletBase shot = Shoot(Row(r => (r.n_THROUGH, r.n_THROUGH_DAMAGE, r.n_ROLLBACK, r.f_DISTANCE) = (900, 100, 1, 5)), Right, before: b => b.BackCallback = _ => end = b.Transform.Position.X);
        Until(() => shot.bIsEnd, 3);
        Assert.Equal(2, target.Lost.Count);
        Assert.InRange(end, 0, 1.2f);
    }

    [Fact]
    public void OneThatComesBackMayGrowOnItsWayOut()
    {
        // Both begin 0.7 above its way. At 1 the shot is still too small to touch, out and back;
        // at 4.5 it has grown enough to hit both times.
        Target[] beside = [Put(1, 1.7f), Put(4.5f, 1.7f)];
        float widest = 0, last = 0;
        BulletBase shot = Shoot(Row(r => (r.n_THROUGH, r.n_THROUGH_DAMAGE, r.n_ROLLBACK, r.f_DISTANCE) = (900, 100, 1, 5)), Right, before: b => ((BasicBullet)b).TurnScale = 4);
        Until(() =>
        {
            // Its size is read only while it flies, so that nothing done to it at its end gets
            // into the numbers. The last value shows that it shrinks again on its way back.
            if (!shot.bIsEnd) widest = MathF.Max(widest, last = MathF.Abs(shot.Transform.LocalScale.X));
            return shot.bIsEnd;
        }, 3);
        Assert.Equal([0, 2], Hits(beside));
        Assert.InRange(widest, 3.5f, 4);
        Assert.InRange(last, 1, 2);
    }

    [Fact]
    public void ItBouncesOffAWallIntoWhoeverStandsBehind()
    {
        Wall(4, 0, 0.5f, 4);
        Target behind = Put(-3);
        // To the wall's face at 3.75 and back to the target's edge at -2.75 is about 10.25 units,
        // more than the usual 8, hence a reach of 12.
        BulletBase shot = Shoot(Row(r => (r.s_REBOUND, r.f_DISTANCE) = ("1,0", 12)), Right);
        Until(() => shot.bIsEnd, 3);
        Assert.Equal([100], behind.Lost);
    }

    [Fact]
    public void AFanCoversItsAngleAndOneTargetIsHitOnlySoOften()
    {
        // The outer shots leave at 45 degrees and pass close by the corners of the near target, so
        // more than one of the three could touch him. The n_DAMAGE_COUNT of 1 holds for the whole
        // fan. The other target stands on the upper diagonal.
        Target ahead = Put(1.5f), above = Put(4, 4);
        Shoot(Row(r => (r.n_NUM_SHOOT, r.f_ANGLE, r.n_DAMAGE_COUNT) = (3, 90, 1)), Right);
        Frames(60);
        Assert.Equal([100], ahead.Lost);
        Assert.Equal([100], above.Lost);
    }

    /// <summary>
    /// In a full circle the first and last direction would be the same, so three shots lie 120
    /// apart. In the two cases of 90 degrees the outer shots fly along the edges.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 90, "-45 0 45")]
    [InlineData(11, 2, 90, "-45 45")]
    [InlineData(14, 3, 360, "-120 0 120")]
    public void ItsRowSaysWhereAFanLies(int line, int shots, float angle, string ways)
    {
        Shoot(Row(r => (r.n_SHOTLINE, r.n_NUM_SHOOT, r.f_ANGLE) = (line, shots, angle)), Right);
        Assert.Equal(ways, string.Join(' ', Out<BasicBullet>().Select(shot => (int)MathF.Round(MathF.Atan2(shot.Direction.Y, shot.Direction.X) * 180 / MathF.PI)).Order()));
    }

    /// <summary>How many one pull of the trigger lets go, and how far they swing to each side.</summary>
    [Theory]
    [InlineData(3, 16, 0.9f)]
    [InlineData(4, 2, 0.3f)]
    [InlineData(6, 2, 3.8f)]
    public void ItsRowLetsItSwing(int line, int shots, float wide)
    {
        HashSet<BulletBase> seen = [];
        float high = 0, low = 0;
        // A reach of 40 at a speed of 10 lasts 4 seconds, which keeps early shots from going home
        // and being counted as later ones.
        Shoot(Row(r => (r.n_SHOTLINE, r.f_DISTANCE) = (line, 40)), Right);
        for (int i = 0; i < 80; i++)
        {
            Frames();
            foreach (BasicBullet shot in Out<BasicBullet>())
            {
                seen.Add(shot);
                (high, low) = (MathF.Max(high, shot.Transform.Position.Y), MathF.Min(low, shot.Transform.Position.Y));
            }
        }
        Assert.Equal(shots, seen.Count);
        // Both sides are checked against the same width, with a tenth to spare, so a swing to one
        // side alone fails.
        Assert.InRange(high, 0.9f * wide, 1.1f * wide);
        Assert.InRange(-low, 0.9f * wide, 1.1f * wide);
    }

    /// <summary>Four where its row names no number. The later ones fly at where their target is by then.</summary>
    [Theory]
    [InlineData("", 4)]
    [InlineData("0.1,3", 3)]
    public void ItComesAgainAndAgainAndFollowsItsTarget(string burst, int shots)
    {
        HashSet<BulletBase> seen = [];
        Target ahead = Put(5);
        ShootAt(ahead, Row(r => (r.n_SHOTLINE, r.s_CONTI) = (7, burst)));
        // The first shot is already on its straight way and now passes below him, so he is hit
        // once less than there are shots.
        ahead.Transform.Position = new(5, 4, 0);
        for (int i = 0; i < 60; i++)
        {
            Frames();
            seen.UnionWith(Out<BasicBullet>());
        }
        Assert.Equal((shots, shots - 1), (seen.Count, ahead.Lost.Count));
    }

    [Fact]
    public void ABurstReachesAllAround()
    {
        // The shot bursts near 2.75. The second target's lower edge at 1.5 is within 2 of that,
        // the third's at 5 is not. Whoever set it off is hurt once, not by the shot and the burst.
        Target met = Put(3), beside = Put(3, 2.5f), far = Put(3, 6);
        BulletBase shot = Shoot(Row(r => r.f_RANGE = 2), Right);
        Until(() => shot.bIsEnd, 2);
        Assert.Equal([1, 1, 0], new[] { met, beside, far }.Select(target => target.Lost.Count));
    }

    /// <summary>What comes of 100 points of attack.</summary>
    [Theory]
    [InlineData(1, 100, 0, 0, 0, "100 Normal")]
    [InlineData(1, 100, 40, 0, 0, "60 Normal")]
    [InlineData(1, 100, 500, 0, 0, "1 Normal")]
    [InlineData(1, 100, 0, 10000, 0, "0 Miss")]
    [InlineData(1, 100, 0, 0, 10000, "60 Reduce")]
    [InlineData(12, 25, 500, 10000, 0, "250 Normal")]
    [InlineData(30, 10, 500, 0, 0, "100 Normal")]
    [InlineData(2, 50, 0, 0, 0, "50 Recover")]
    public void AHitFollowsItsRow(int effect, float x, int armour, int dodge, int block, string shown)
    {
        // Armour is taken off the attack, 100 - 40 = 60, but at least 1 remains. Effects 12 and 30
        // take a share of 1000 life instead, 25 percent being 250 and 10 percent 100, and armour
        // of 500 changes neither. Effect 2 heals by 50.
        Target target = Put(2);
        (target.Armour, target.Dodge, target.Block) = (armour, dodge, block);
        BulletBase shot = Shoot(Row(r => (r.n_EFFECT, r.f_EFFECT_X) = (effect, x)), Right);
        Until(() => shot.bIsEnd, 2);
        Assert.Equal([shown], Shown);
    }

    [Fact]
    public void AnAreaHitsAgainAndAgainAsOftenAsItsRowAllows()
    {
        Target target = Put(1), outside = Put(5);
        // The n_DAMAGE_COUNT of 3 is what limits the hits on one target.
        SKILL_TABLE row = Row(r => (r.s_MODEL, r.s_FIELD, r.n_DAMAGE_COUNT) = ("area", "0,0,0,4,2,1000,200", 3));
        BulletBase area = Shoot(row, Right);
        Until(() => area.bIsEnd, 3);
        Assert.Equal([100, 100, 100], target.Lost);
        Assert.Empty(outside.Lost);
    }

    /// <summary>Whoever gets tipsy, or sober, does so for what he has lit before, too.</summary>
    [Fact]
    public void AnAreaMissesWhileItsShooterDoes()
    {
        Target target = Put(1);
        Data.CONDITION_TABLE_DICT[9] = new() { n_ID = 9, n_EFFECT = (int)PerBuffManager.BUFF_TYPE.DEBUFF_MISS, f_EFFECT_X = 100, n_MAX_STACK = 1, n_DURATION = 9 };
        Shoot(Row(r => (r.s_MODEL, r.s_FIELD) = ("area", "0,0,0,4,2,9000,200")), Right);
        Until(() => target.Lost.Count > 0, 1);
        // The area is burning already, so it has to look at its shooter's state with each strike
        // and not just when it is lit.
        Shooter.selfBuffManager.AddBuff(9, 0, 0, 0);
        Until(() => Shown.Contains("0 Miss"), 1);
        // Counted after the first miss, so that the last wait asks for a new hit. CalcStatus
        // brings the state up to date once the buff is gone.
        int lost = target.Lost.Count;
        Shooter.selfBuffManager.RemoveBuff(PerBuffManager.BUFF_TYPE.DEBUFF_MISS);
        Shooter.selfBuffManager.CalcStatus();
        Until(() => target.Lost.Count > lost, 1);
    }

    /// <summary>
    /// A plain shot that an area can strike down.
    /// </summary>
    private sealed class Spoon : BasicBullet
    {
        public override bool CanBeStruck => true;
    }

    /// <summary>Only a thing that a foe has thrown, and only by an area whose row says so.</summary>
    [Theory]
    [InlineData(0, false, false)]
    [InlineData((int)BulletBase.BulletFlag.CollideBullet, false, true)]
    [InlineData((int)BulletBase.BulletFlag.CollideBullet, true, false)]
    public void WhoeverWhirlsStrikesThrownThingsOutOfTheAir(int flag, bool isOurs, bool breaks)
    {
        Target hero = Put(0, layer: "Player"), thrower = Put(6);
        // Fired by hand, because it flies at the player's layer and may belong to the thrower. It
        // also has to be entered in the fight's list of bullets here. If nothing strikes it, it
        // reaches the hero at 0.
        BulletBase spoon = BulletBase.Take(Row<Spoon>())!;
        spoon.UpdateBulletData(Row<Spoon>());
        spoon.SetBulletAtk(new WeaponStatus { nATK = 10 }, isOurs ? Shooter.selfBuffManager.sBuffStatus : thrower.selfBuffManager.sBuffStatus);
        spoon.Active(new Vector3(5, 0, 0), -Right, Layers.Mask("Player"));
        Fight.Now.Bullets.Add(spoon);
        Shoot(Row(r => (r.s_MODEL, r.s_FIELD, r.n_FLAG) = ("area", "0,0,0,4,2,3000,200", flag)), Right);
        Until(() => spoon.bIsEnd, 2);
        Assert.Equal(breaks ? 0 : 1, hero.Lost.Count);
    }

    /// <summary>While he falls this game leads, and lets him live on by himself. His own still works out what his shots do.</summary>
    [Fact]
    public void AFallenFriendsShotHurtsOnce()
    {
        (StageRun.Current.IsCoop, StageUpdate.bIsHost) = (true, true);
        var friend = new SceneObject("friend") { IsOn = false }.Add<VarnoNetCharacter>();
        (friend.sNetSerialID, friend.sPlayerID, friend.bNeedUpdateAlways) = ("friend", "friend", true);
        friend.selfBuffManager.Init(friend);
        Target foe = Put(2);
        // Replaces the attack that Shoot has just set, so the hit belongs to the friend. This game
        // must then take nothing from the foe.
        Shoot(Row(), Right, before: shot => shot.SetBulletAtk(new WeaponStatus { nATK = 100 }, friend.selfBuffManager.sBuffStatus));
        Frames(60);
        Assert.Empty(foe.Lost);
    }

    [Fact]
    public void ShootingCostsNoMemoryOnceThePoolIsFull()
    {
        // Made before measuring, so that the row itself does not count.
        SKILL_TABLE row = Row();
        // These rounds fill whatever is made at first use; what the next five take is measured,
        // with room for 400 bytes each.
        for (int i = 0; i < 3; i++) Round();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 5; i++) Round();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 5 * 400);

        void Round()
        {
            BulletBase shot = Shoot(row, Right);
            while (!shot.bIsEnd) Frames();
        }
    }
}
