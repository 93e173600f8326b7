namespace Varno.Game.Tests;

public class MathTests
{
    [Theory]
    [InlineData(0.0005f, 0)]
    [InlineData(-0.0005f, 0)]
    [InlineData(0.0015f, 2)]
    [InlineData(0.0025f, 2)]
    [InlineData(0.0035f, 4)]
    [InlineData(-0.0025f, -2)]
    [InlineData(1.0005f, 1000)]
    [InlineData(float.MaxValue, int.MaxValue)]
    public void Decimal_values_become_thousandths(float value, int thousandths) => Assert.Equal(thousandths, new VInt(value).i);

    [Fact]
    public void Vectors_count_in_thousandths()
    {
        Assert.Equal(3_000_000, new VInt(1500) * new VInt(2000));
        Assert.Equal(new VInt3(2000, -4000, 6000), new VInt3(1, -2, 3) * new VInt(2000));
        Assert.Equal(new VInt3(2, -2, 3), new VInt3(5, -5, 6) / 2f);
        Assert.Equal(new VInt3(int.MinValue, 0, 0), new VInt3(int.MaxValue, 0, 0) + VInt3.signRight);
        Assert.Equal(unchecked(46341 * 46341), new VInt2(46341, 0).sqrMagnitude);
        Assert.Equal(1732, VInt3.one.magnitude);
        Assert.Equal(new VInt3(500, 500, 500), VInt3.one * 0.5f);
        Assert.Equal(5 * 0.001f, new VInt3(5, 0, 0).vec3.X);
        Assert.Equal("0.048828125", Fixed64.FromRaw(200).ToString());
        Assert.Equal(0.048828125f, (float)Fixed64.FromRaw(200));
    }

    [Theory]
    [InlineData(0, 300, 0)]
    [InlineData(7, 300, 7)]
    [InlineData(-700, 300, -300)]
    [InlineData(700, 300, 300)]
    public void A_fall_speed_is_held_by_sign_and_size(int speed, int limit, int held) =>
        Assert.Equal(held, IntMath.Sign(speed) * IntMath.Min(IntMath.Abs(speed), limit));

    [Theory]
    [InlineData(0, 0)]
    [InlineData(-5, 0)]
    [InlineData(3, 1)]
    [InlineData(4, 2)]
    [InlineData((1L << 32) - 1, 65535)]
    [InlineData(1L << 32, 65536)]
    [InlineData((1L << 62) - 1, int.MaxValue)]
    [InlineData(2147483646L * 2147483646L - 1, 2147483645)]
    [InlineData(2147483646L * 2147483646L, 2147483646)]
    public void Roots_are_whole(long value, int root) => Assert.Equal(root, IntMath.Sqrt(value));

    [Theory]
    [InlineData(1, 0, 0, 2, 90)]
    [InlineData(1, 0, 0, -2, -90)]
    [InlineData(-1, 0, 1, 0, 180)]
    [InlineData(0, 1, 3, 3, -45)]
    [InlineData(0, 0, 1, 0, 0)]
    public void An_angle_has_a_side(float x, float y, float toX, float toY, float degrees) => Assert.Equal(degrees, FloatMath.SignedAngle(new(x, y), new(toX, toY)), 4);

    [Fact]
    public void Followers_arrive_alike_at_every_rate_and_never_pass_their_goal()
    {
        float[] at = [.. new[] { 30, 60, 144 }.Select(rate =>
        {
            float x = 10, speed = 0;
            for (int i = 0; i < rate / 2; i++)
            {
                float next = FloatMath.Follow(x, 3, ref speed, 0.25f, 1f / rate);
                Assert.InRange(next, 3, x);
                x = next;
            }
            return x;
        })];
        Assert.All(at, x => Assert.Equal(3.64f, x, 0.03f));
        float thrown = -100;                                              // toward the goal, much too fast
        Assert.Equal((3, 0), (FloatMath.Follow(4, 3, ref thrown, 0.25f, 0.1f), thrown));

        Assert.Equal((5, 2, -1), (FloatMath.MoveToward(4, 5, 3), FloatMath.MoveToward(4, 0, 2), FloatMath.MoveToward(-4, 0, 3)));
        Assert.Equal(new(3, 4, 0), FloatMath.MoveToward(default, new Vector3(6, 8, 0), 5));
        Assert.Equal(new(1, 0.5f, 0), new Bounds(default, new(2)).Nearest(new(7, 0.5f, 0)));
    }

    [Fact]
    public void The_generator_repeats_itself()
    {
        var random = new SRandom(1);
        Assert.Equal([16838u, 1507104382u, 2521180033u, 3848848491u, 3608738123u], Enumerable.Range(0, 5).Select(_ => random.Next()));
        random.Seed(1);
        Assert.Equal([38, 82, 33, 91, 23], Enumerable.Range(0, 5).Select(_ => random.Range(0, 100)));
        Assert.Contains("'5' cannot be greater than 3.", Assert.Throws<ArgumentOutOfRangeException>(() => random.Range(5, 3)).Message);
        Assert.Equal((4, 0), (random.Range(4, 4), random.Next(0)));
        Assert.All(Enumerable.Range(0, 200), _ => Assert.InRange(random.Range(-10, 10), -10, 9));
        Assert.All(Enumerable.Range(0, 200), _ => Assert.InRange(random.Next(-7), 0, 6));
    }

    [Fact]
    public void A_refused_roll_leaves_the_sequence_and_a_roll_allocates_nothing()
    {
        SRandom tried = new(9), other = new(9);
        Assert.Throws<ArgumentOutOfRangeException>(() => tried.Range(3u, 2u));
        Assert.Throws<ArgumentOutOfRangeException>(() => tried.Range(Fixed64.FromRaw(3), Fixed64.FromRaw(2)));
        Assert.Equal(other.Next(), tried.Next());

        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++) tried.Range(0, 10_000);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Tables_and_orderings()
    {
        Assert.Equal((0, 1024, 3072), (SinCosLookupTable.getIndex(0, 1), SinCosLookupTable.getIndex(15708, 10000), SinCosLookupTable.getIndex(-15708, 10000)));
        Assert.Equal((10000, 31416, 0, 7854),
            (SinCosLookupTable.sin_table[1024], AcosLookupTable.table[0], AcosLookupTable.table[1024], Atan2LookupTable.table[5 * 128 + 5]));
        Assert.Equal(["ABC", "ACB", "BAC", "BCA", "CAB", "CBA"], MathUtility.GetPermutations("ABC".ToList(), 3).Select(p => string.Concat(p)));
    }
}
