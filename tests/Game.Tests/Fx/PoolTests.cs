namespace Varno.Game.Tests;

public class PoolTests : EngineFixture
{
    private sealed class Cup : PoolBaseObject
    {
        [TemplateField] public int Size = 3;
        public int Lives;
        public override void ResetStatus() => Lives++;
    }

    private sealed class Lid : PoolBaseObject;

    /// <summary>Takes a whole frame to go.</summary>
    private sealed class Kiln : PoolBaseObject
    {
        protected override void OnRemoved() => Thread.Sleep(4);
    }

    private abstract class Shot : PoolBaseObject;
    private sealed class Dart : Shot;

    private static PoolManager Pools => PoolManager.Instance;

    private static void Make(string name, int count) => Pools.CreatePoolBaseLocal(new SceneObject(name).Add<Cup>(), name, count);

    [Fact]
    public void Objects_go_out_and_come_back_once()
    {
        Make("first", 1);
        Make("cup", 2);
        Cup a = Pools.GetPoolObj<Cup>("cup")!, b = Pools.GetPoolObj<Cup>("cup")!, c = Pools.GetPoolObj<Cup>("cup")!;
        Assert.Equal(3, new[] { a, b, c }.Distinct().Count());
        Assert.All(new[] { a, b, c }, cup => Assert.Equal((1, 3, "cup", new Vector3(10100, 10000, 0)), (cup.Lives, cup.Size, cup.itemName, cup.Transform.Position)));

        a.Transform.SetParent(null);
        a.Transform.LocalScale = new(4);
        a.BackToPool();
        a.BackToPool();
        Assert.Equal((new Vector3(100, 0, 0), Vector3.One), (a.Transform.LocalPosition, a.Transform.LocalScale));
        // Two wait now. Had it been queued twice, it would go out to two owners.
        var next = new[] { Pools.GetPoolObj<Cup>("cup")!, Pools.GetPoolObj<Cup>("cup")!, Pools.GetPoolObj<Cup>("cup")! };
        Assert.Equal(3, next.Distinct().Count());
    }

    [Fact]
    public void Every_copy_is_as_new_however_the_others_have_lived()
    {
        Make("cup", 1);
        Cup first = Pools.GetPoolObj<Cup>("cup")!;
        first.Size = 1;
        new SceneObject("crack").Transform.SetParent(first.Transform);
        first.SceneObject.IsOn = false;
        first.BackToPool();
        Pools.GetPoolObj<Cup>("cup");
        Cup next = Pools.GetPoolObj<Cup>("cup")!;
        Assert.Equal((3, 0, true), (next.Size, next.Transform.ChildCount, next.SceneObject.IsOn));
    }

    [Fact]
    public void One_line_of_text_is_a_shot_with_its_class()
    {
        EffectLibrary.Read("test.effect", "p_test_* class=Dart\np_test_dart life=1 loop | shot s=.5");
        Pools.CreatePoolBase<Shot>("prefab/bullet/p_test_dart", "p_test_dart", 2, null);
        Frames();
        Assert.True(Pools.GetPoolObj<Shot>("p_test_dart") is Dart dart && dart.SceneObject.Get<ParticleSystem>() is not null);
    }

    [Fact]
    public void Missing_pools_and_classes_say_so()
    {
        Assert.Null(Pools.GetPoolObj<Cup>("plate"));
        Make("cup", 1);
        Assert.Null(Pools.GetPoolObj<Lid>("cup"));
        Assert.Equal(["error: Can't find plate in pool...please check is alreay call 'CraetePoolBase'", "error: cup is a Cup, not a Lid"], Said);

        var wrong = new SceneObject("wrong");
        Pools.CreatePoolBaseLocal<Cup>(wrong, "wrong", "wrong", 1);
        Assert.False(Pools.IsPreload("wrong") || EngineObject.Exists(wrong));
    }

    [Fact]
    public void Pools_go_as_fast_as_frames_have_room()
    {
        FrameShare.IsKept = true;
        Make("cup", 1);
        Pools.CreatePoolBaseLocal(new SceneObject("kiln").Add<Kiln>(), "kiln", 1);
        Make("jar", 1);
        Cup outside = Pools.GetPoolObj<Cup>("cup")!;
        outside.Transform.SetParent(null);
        bool cleared = false;
        Pools.AsyncClearPoolAll(() => cleared = true);
        Assert.True(Pools.IsPreload("jar") && !cleared);
        Until(() => cleared);
        Frames();
        Assert.Equal(0, Pools.Transform.ChildCount);
        outside.BackToPool();
        Assert.False(EngineObject.Exists(outside));
        cleared = false;
        Pools.AsyncClearPoolAll(() => cleared = true);
        Assert.True(cleared);
    }
}
