/*
 * Checks what a copy of a scene object takes along and what it leaves behind. The first test fills
 * a Turret with several kinds of fields, copies it one or six times in a row, compares the last
 * copy with the source and then changes the copy to see that the source stays as it was. The
 * second test goes by the hooks that Probe writes down, to see when a copy wakes up and that
 * running routines stay with the source.
 */
namespace Varno.Engine.Tests;

public class CopyTests : EngineFixture
{
    [TemplateData]
    private sealed class Limits
    {
        public float Low, High = 1;
        public Transform? Mark;
    }

    private abstract class Gun : Component
    {
        /// <summary>
        /// Private and declared in the base class, so copying has to reach inherited private fields
        /// too: 7 must arrive, not the initial 1.
        /// </summary>
        [TemplateField] private int _power = 1;
        public int Power { get => _power; set => _power = value; }
    }

    private sealed class Turret : Gun
    {
        [TemplateField] public string ItemName = "";
        [TemplateField] public Transform? Muzzle, Target;
        [TemplateField] public List<SceneObject?> Parts = [];
        [TemplateField] public Limits[] Ranges = [];
        [TemplateField] public Dictionary<string, int> Costs = [];
        [TemplateField] public Turret? Self;
        public Action? Fired;
        public bool WasUsed;
    }

    /// <summary>A class that is copied often gets compiled code; it must do the same as the first copies.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Copies_take_settings_and_leave_what_happened_meanwhile(int generation)
    {
        SceneObject target = new("target"), original = new("gun") { Layer = Layers.Number("Enemy") }, muzzle = new("muzzle"), cover = new("cover");
        muzzle.Transform.SetParent(original.Transform);
        cover.Transform.SetParent(original.Transform);
        cover.IsOn = false;
        muzzle.Transform.LocalPosition = new(1, 2, 3);
        var gun = original.Add<Turret>();
        (gun.Power, gun.ItemName, gun.Muzzle, gun.Target, gun.Self) = (7, "p_gun", muzzle.Transform, target.Transform, gun);
        gun.Parts = [muzzle, target, null];
        gun.Ranges = [new() { Low = 2, Mark = muzzle.Transform }];
        gun.Costs["steel"] = 3;
        (gun.Fired, gun.WasUsed, gun.ComponentEnabled) = (() => { }, true, false);

        SceneObject copy = original;
        // Each pass copies the copy before it, so a copy must itself be a complete source, and the
        // name gains one "(Clone)" per pass.
        for (int i = 0; i < generation; i++) copy = copy.Copy();
        var twin = copy.Get<Turret>()!;
        Transform own = copy.Transform.Find("muzzle")!;

        Assert.Equal("gun" + string.Concat(Enumerable.Repeat("(Clone)", generation)), copy.Name);
        Assert.Equal((original.Layer, false), (copy.Layer, copy.Transform.Find("cover")!.SceneObject.IsOn));
        Assert.Equal(new Vector3(1, 2, 3), own.LocalPosition);
        Assert.Equal((7, "p_gun", false), (twin.Power, twin.ItemName, twin.ComponentEnabled));
        // References into the copied tree turn to the copy's own objects; target hangs outside the
        // tree, so it stays the same object.
        Assert.Equal((own, target.Transform, twin), (twin.Muzzle, twin.Target, twin.Self));
        Assert.Equal([own.SceneObject, target, null], twin.Parts);
        Assert.Equal((2f, 1f, own), (twin.Ranges[0].Low, twin.Ranges[0].High, twin.Ranges[0].Mark));
        Assert.True(twin.Fired is null && !twin.WasUsed);

        // The list, the dictionary and the Limits inside the array must belong to the copy alone,
        // or these changes would show up in gun.
        twin.Ranges[0].Low = 9;
        twin.Parts.Clear();
        twin.Costs.Clear();
        Assert.Equal((2f, 3, 1), (gun.Ranges[0].Low, gun.Parts.Count, gun.Costs.Count));
    }

    [Fact]
    public void Copies_of_templates_and_of_used_objects_begin_anew()
    {
        Probe used = Probe.New("used");
        Frames();
        Routine routine = used.StartRoutine(used.Steps(null, null));
        Probe.Take();
        var shelf = new SceneObject("shelf");
        shelf.Transform.Position = new(5, 0, 0);
        used.Transform.LocalPosition = new(1, 0, 0);

        SceneObject copy = used.SceneObject.Copy(shelf.Transform);
        Assert.Equal("used(Clone):created used(Clone):enabled", Probe.Take());
        // The copy keeps its local place below the new parent: 5 + 1 = 6.
        Assert.Equal(new Vector3(6, 0, 0), copy.Transform.Position);
        used.ComponentEnabled = false;
        Frames();
        // Switching the component off ends its frame hooks but not its routine, so step1 still
        // comes, between the copy's frame and late hooks.
        Assert.Equal("used:disabled used(Clone):started used(Clone):frame used:step1 used(Clone):late", Probe.Take());
        Assert.True(routine.IsRunning);

        SceneObject template = SceneObject.Loose("template", new Transform(), 0, isOn: true);
        template.Add<Probe>();
        Frames();
        // The loose template is switched on, yet its probe hears nothing, even after a frame; its
        // copy wakes inside the call.
        Assert.DoesNotContain("template", Probe.Take());
        template.Copy(new Vector3(1, 2, 3), Rotations.Euler(0, 0, 90));
        Assert.Equal("template(Clone):created template(Clone):enabled", Probe.Take());
    }
}
