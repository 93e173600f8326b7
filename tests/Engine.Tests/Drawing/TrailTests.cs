namespace Varno.Engine.Tests;

public class TrailTests : EngineFixture
{
    [Fact]
    public void A_trail_follows_a_flight_and_forgets_it_when_its_object_is_put_elsewhere()
    {
        TrailRenderer trail = new SceneObject("shot").Add<TrailRenderer>();
        trail.Transform.Position = new(10000, 10000, 0);                // where pools park
        Frames(3);
        for (int x = 1; x <= 4; x++)
        {
            trail.Transform.Position = new(x, 0, 0);
            Frames();
        }
        Assert.Equal([1f, 2, 3, 4], trail.Way.ToArray().Select(p => p.X));
    }

    [Fact]
    public void A_late_trail_begins_late_each_time_its_object_comes_out_of_a_pool()
    {
        TrailRenderer trail = new SceneObject("shot").Add<TrailRenderer>();
        trail.Delay = 0.1f;
        for (int time = 0; time < 2; time++)
        {
            trail.Transform.Position = new(10000, 10000, 0);
            Frames(20);
            for (int x = 1; x <= 9; x++)
            {
                trail.Transform.Position = new(x, 0, 0);
                Frames();
            }
            Assert.InRange(trail.Way[0].X, 5, 8);
        }
    }
}
