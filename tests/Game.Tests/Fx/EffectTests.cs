namespace Varno.Game.Tests;

public class EffectTests : EngineFixture
{
    private static FxManager Fx => FxManager.Instance;
    private static ParticleSystem Sparks(FxBase effect) => effect.SceneObject.Get<ParticleSystem>()!;

    public EffectTests()
    {
        EffectLibrary.Read("test.effect", """
            ember    life=.5 pal=FF0000 se=HitSE,ht_blast,.2 | burst n=3 t=.1 | trail w=.1
            lantern  life=9 loop pal=00FF00 | stream rate=40 t=.5
            wick     life=1 class=FxController | flash t=.1
            """);
        Templates.Add("bare.template", "<template><node name=\"inner\"/></template>");
        Fx.PreloadFx("ember", 2);
        Fx.PreloadFx("lantern", 2);
        Fx.PreloadFx("wick", 2);
        Frames(2);
    }

    [Fact]
    public void An_effect_shows_and_goes_back_in_time()
    {
        FxBase ember = Fx.PlayReturn<FxBase>("ember", new Vector3(1, 2, 0), Quaternion.Identity)!;
        Assert.True(ember is { IsEnd: false, IsParked: false } && Sparks(ember).IsPlaying);
        Assert.Equal(new(1, 2, 0), ember.Transform.Position);
        Frames(28);
        Assert.False(ember.IsEnd);
        Frames(4);
        Assert.True(ember is { IsEnd: true, IsParked: true } && !ember.SceneObject.IsOn);

        // A given time counts more than the effect's own, and neither runs in a pause.
        ember = Fx.PlayReturn<FxBase>("ember", Vector3.Zero, Quaternion.Identity, new StageFXParam { fPlayTime = 1 })!;
        VarnoGameManager.Instance.IsGamePause = true;
        Frames(300);
        Assert.False(ember.IsEnd);
        VarnoGameManager.Instance.IsGamePause = false;
        Frames(50);
        Assert.False(ember.IsEnd);
        Frames(20);
        Assert.True(ember.IsEnd);
    }

    [Fact]
    public void What_plays_on_somebody_ends_when_he_leaves()
    {
        Transform foe = new SceneObject("foe").Transform, hand = new SceneObject("hand").Transform;
        hand.SetParent(foe, false);
        FxBase on = Fx.PlayReturn<FxBase>("lantern", hand, Quaternion.Identity)!, beside = Fx.PlayReturn<FxBase>("ember", Vector3.Zero, Quaternion.Identity)!;
        Fx.EndOn(foe);
        Assert.Equal((true, false), (on.IsParked, beside.IsParked));
    }

    [Fact]
    public void Nothing_of_one_life_is_left_in_the_next()
    {
        var hand = new SceneObject("hand").Transform;
        hand.LocalScale = new(2);
        var link = new FxObjLink();
        Fx.Play("lantern", hand, Quaternion.Identity, new Vector3(3), new StageFXParam { tFOL = link, tColor = Color.White });
        FxBase lantern = link.tObj!.Get<FxBase>()!;
        Assert.Equal((new Vector3(6), Color.White), (lantern.Transform.WorldScale, Sparks(lantern).StartColor));
        lantern.StopEmittingBackToPool(0.5f);
        Frames(40);
        Assert.Equal(0, Sparks(lantern).RateFactor, 1);
        Until(() => lantern.IsEnd, 2);

        // The other one of the pool goes first, then this one.
        Fx.PlayReturn<FxBase>("lantern", Vector3.Zero, Quaternion.Identity);
        Frames(2);
        Assert.Same(lantern, Fx.PlayReturn<FxBase>("lantern", Vector3.Zero, Quaternion.Identity));
        Assert.Equal((Vector3.One, 1f, new Color(0, 1, 0)), (lantern.Transform.WorldScale, Sparks(lantern).RateFactor, Sparks(lantern).StartColor));
        Frames(10);
        Assert.True(Sparks(lantern).Count > 2);
    }

    [Fact]
    public void A_coloured_ribbon_darkens_toward_its_end_for_one_life()
    {
        var link = new FxObjLink();
        Fx.Play("ember", Vector3.Zero, Quaternion.Identity, new StageFXParam { tFOL = link, tColor = new Color(0, 0.8f, 0) });
        ParticleSystem ember = link.tObj!.Get<ParticleSystem>()!;
        Assert.Equal((new Color(0, 0.8f, 0), Color.White, new Color(0, 0.4f, 0, 0)), (ember.StartColor, ember.TrailColor!.At(0), ember.TrailColor.At(1)));
        Frames(40);
        Assert.Equal((new Color(1, 0, 0), Color.White.Fade(0)), (ember.StartColor, ember.TrailColor.At(1)));
    }

    [Theory]
    [InlineData(false, 2, 2)]
    [InlineData(true, 2, 1)]
    public void An_effect_takes_the_size_of_what_it_hangs_on_unless_it_keeps_its_own(bool offset, float parent, float size)
    {
        var hand = new SceneObject("hand").Transform;
        hand.LocalScale = new(parent);
        if (offset) Fx.PlayWithOffset<FxBase>("ember", hand, Quaternion.Identity, Vector3.UnitY);
        else Fx.Play("ember", hand, Quaternion.Identity);
        Assert.Equal((new Vector3(size), offset ? Vector3.UnitY : Vector3.Zero), (hand.Child(0).WorldScale, hand.Child(0).LocalPosition));
    }

    [Fact]
    public void A_frozen_battle_goes_on_where_it_stood()
    {
        FxBase lantern = Fx.PlayReturn<FxBase>("lantern", Vector3.Zero, Quaternion.Identity)!, ember = Fx.PlayReturn<FxBase>("ember", Vector3.Zero, Quaternion.Identity)!;
        Frames(15);
        int sparks = Sparks(lantern).Count;
        Assert.False(Sparks(ember).IsPlaying);                                  // its sparks are gone, its time is not over
        for (int i = 0; i < 2; i++) Fx.LockFx(true);
        Frames(30);
        Assert.Equal(sparks, Sparks(lantern).Count);
        Fx.LockFx(false);
        Frames();
        Assert.True(Sparks(lantern).IsPlaying && !Sparks(ember).IsPlaying);

        ParticleSystem loose = new SceneObject("shot").Add<ParticleSystem>();
        loose.Look = "lantern";
        Fx.UpdateFx([loose], true);
        Fx.LockFx(true);
        Fx.UpdateFx([loose], false);
        Fx.LockFx(false);
        Frames(60);
        Assert.False(loose.IsAlive());
    }

    [Fact]
    public void What_is_not_loaded_plays_as_soon_as_it_is_and_faults_are_told()
    {
        EffectLibrary.Read("late.effect", "spark life=1 | flash");
        Assert.Null(Fx.PlayReturn<FxBase>("spark", Vector3.Zero, Quaternion.Identity));
        var hand = new SceneObject("hand").Transform;
        Fx.Play("spark", hand, Quaternion.Identity, new StageFXParam { tFOL = new FxObjLink { Place = Vector3.UnitY } });
        Assert.Equal(0, hand.ChildCount);
        Frames();
        Assert.Equal(1, hand.ChildCount);
        Assert.Equal(Vector3.UnitY, hand.Child(0).LocalPosition);

        // Nobody has made it: neither now nor later.
        Fx.Play("nothing", hand, Quaternion.Identity);
        Frames(2);
        Assert.Equal(1, hand.ChildCount);

        Fx.PreloadFx("", 1, () => throw new InvalidOperationException());
        bool isOver = false;
        Fx.PreloadFx("bare", 1, () => isOver = true);              // who waits for it must go on
        Frames(2);
        Assert.True(isOver);
        Assert.Contains("error: Failed to PreloadFX : bare, are you missing Asset or FxBase Component?", Said);
    }

    [Fact]
    public void An_effect_can_wait_for_the_word_to_end()
    {
        Templates.Add("bell.template", "<template><CloseFxByEvent timeBackToPool=\"9\"/><ParticleSystem Look=\"lantern\"/></template>");
        Fx.PreloadFx("bell");
        Frames(2);
        CloseFxByEvent bell = Fx.PlayReturn<CloseFxByEvent>("bell", Vector3.Zero, Quaternion.Identity)!;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CLOSE_FX);
        Assert.True(bell.IsParked);
    }
}
