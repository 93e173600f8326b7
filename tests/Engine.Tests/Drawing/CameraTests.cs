namespace Varno.Engine.Tests;

/// <summary>Aiming, arrows at the screen's edge and sounds rely on what a camera sees, with a window or without.</summary>
public class CameraTests : EngineFixture
{
    private static Camera Look(bool flat = false)
    {
        Camera camera = new SceneObject("camera").Add<Camera>();
        (camera.Transform.Position, camera.Orthographic) = (new(1, 2, -15), flat);
        return camera;
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 1)]
    [InlineData(false, 0.5f)]       // drawn at half the resolution
    public void Right_is_right_and_every_pixel_leads_back_to_its_place(bool flat, float rate)
    {
        Screen.SetRate(rate);
        Camera camera = Look(flat);
        var place = new Vector3(3, 1, 2);
        Vector3 at = camera.WorldToScreen(place), half = camera.WorldToViewport(camera.Transform.Position + Vector3.UnitZ * 9);
        Assert.True(at.X > Screen.Width / 2f && at.X < Screen.Width && at.Y < Screen.Height / 2f && at.Y > 0, $"{at}");
        Assert.Equal((0.5f, 0.5f, 9f), (half.X, half.Y, half.Z));
        Assert.True(Vector3.Distance(place, camera.ScreenToWorld(at)) < 0.001f);
    }

    [Fact]
    public void Things_are_seen_where_a_camera_looks_that_draws_their_layer()
    {
        Camera camera = Look();
        MeshRenderer door = new SceneObject("door").Add<MeshRenderer>();
        Assert.True(door.IsVisible);
        camera.Transform.Position += Vector3.UnitX * 60;
        Assert.False(door.IsVisible);
        camera.Transform.Position -= Vector3.UnitX * 60;
        camera.CullingMask = ~(1 << door.SceneObject.Layer);
        Assert.False(door.IsVisible);
    }

    [Fact]
    public void Values_are_copied_to_a_renderer_and_a_material_is_shared_until_it_is_asked_for()
    {
        int color = Shaders.Id("_Color"), tint = Shaders.Id("_TintColor");
        SkinnedRenderer a = new SceneObject("a").Add<SkinnedRenderer>(), b = new SceneObject("b").Add<SkinnedRenderer>();
        var block = new PropertyBlock();
        block.Set(color, 0.5f);
        a.SetProperties(block);
        b.SetProperties(block);
        Assert.Equal(a.Look, b.Look);                   // drawn together
        block.Set(color, 0.1f);
        b.SetProperties(block);
        var read = new PropertyBlock();
        a.GetProperties(read);
        Assert.Equal(0.5f, read.GetFloat(color));
        Assert.NotEqual(a.Look, b.Look);

        a.SharedMaterial = b.SharedMaterial = Shaders.Create("Glow");
        a.SharedMaterial.Set(tint, Color.White);
        b.Material.Set(tint, Color.Black);
        Assert.Equal((Color.White, Color.Black), ((Color)a.Veil, (Color)b.Veil));
        block.Set(tint, Color.Black);
        a.SetProperties(block);                         // its own value counts more than the material's
        Assert.Equal(Color.Black, (Color)a.Veil);
    }

    /// <summary>Soft lights and shadows follow it, so that nobody who hides is betrayed.</summary>
    [Theory]
    [InlineData("_AlphaValue", 0.25f, 0.25f)]
    [InlineData("_DissolveValue", 0.75f, 0.25f)]
    [InlineData("_RimMax", 3, 1)]
    public void Parts_tell_how_much_of_them_there_is_to_see(string name, float value, float presence)
    {
        SkinnedRenderer part = new SceneObject("part").Add<SkinnedRenderer>();
        Assert.Equal(1, part.Presence);
        part.Material.Set(Shaders.Id(name), value);
        Assert.Equal(presence, part.Presence);
    }
}
