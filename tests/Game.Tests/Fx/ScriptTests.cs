namespace Varno.Game.Tests;

/// <summary>Small components that templates put on their objects.</summary>
public class ScriptTests : EngineFixture
{
    private static T On<T>(string name = "thing") where T : Component, new() => new SceneObject(name).Add<T>();

    private static Transform At(float x, float y)
    {
        Transform t = new SceneObject("node").Transform;
        t.Position = new(x, y, 0);
        return t;
    }

    [Theory]
    [InlineData(RotateHelper.Space.World)]
    [InlineData(RotateHelper.Space.Self)]
    public void What_goes_round_a_centre_keeps_its_distance_and_finds_back(RotateHelper.Space space)
    {
        SceneObject o = new("moon") { IsOn = false };
        o.Transform.Position = new(5, 0, 0);
        var moon = o.Add<RotateHelper>();
        (moon._isRevolveMode, moon._coordinate, moon._rotateCenter, moon._rotateAxis, moon._rotateSpeed) = (true, space, new(2, 0, 0), Vector3.UnitZ, 90);
        o.IsOn = true;
        for (int round = 0; round < 2; round++)
        {
            Frames(60);
            Assert.Equal(0, Vector3.Distance(new(2, 3, 0), o.Transform.Position), 0.2f);
            moon.StopRotate();
            Assert.Equal((new Vector3(5, 0, 0), Quaternion.Identity), (o.Transform.Position, o.Transform.Rotation));
            Frames(10);
            moon.StartRotate();
        }
    }
}
