namespace Varno.Battle.Tests;

public sealed class ShotPictureTests : BulletFixture
{
    /// <summary>What the camera finds at the end of each frame.</summary>
    private sealed class Eye : Component
    {
        public readonly List<float> Seen = [];
        public Transform? Shot;

        protected override void OnLateFrame() => Seen.Add(Shot!.Position.X);
    }

    /// <summary>Its steps come more or less often than pictures. Nobody else finds it anywhere but where its last step has led it.</summary>
    [Theory, InlineData(30), InlineData(60), InlineData(144)]
    public void A_shot_flies_evenly_on_any_screen(int rate)
    {
        new SceneObject("pictures").Add<ShotPictures>();
        Eye eye = new SceneObject("eye").Add<Eye>();
        BulletBase shot = Shoot(Row(r => r.f_DISTANCE = 30), Right);
        Fight.Now.Bullets.Add(shot);
        eye.Shot = shot.Transform;
        for (int i = 0; i < rate; i++)
        {
            Frames(1, 1f / rate);
            float steps = 6 * shot.Transform.Position.X;
            Assert.Equal(MathF.Round(steps), steps, 0.01f);
        }
        float[] ways = [.. eye.Seen.Skip(rate / 6).Zip(eye.Seen.Skip(rate / 6 + 1), (from, to) => to - from)];
        Assert.InRange(ways.Max() - ways.Min(), 0, 0.001f);
    }
}
