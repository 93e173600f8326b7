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
        Assert.Equal(new VInt3(int.MinValue, 0, 0), new VInt3(int.MaxValue, 0, 0) + new VInt3(1, 0, 0));
        Assert.Equal(unchecked(46341 * 46341), new VInt2(46341, 0).sqrMagnitude);
        Assert.Equal(new VInt3(500, 500, 500), new VInt3(1000, 1000, 1000) * 0.5f);
        Assert.Equal(5 * 0.001f, new VInt3(5, 0, 0).vec3.X);
    }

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
    public void A_roll_allocates_nothing()
    {
        SRandom random = new(9);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 1000; i++) random.Range(0, 10_000);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
