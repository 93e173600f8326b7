namespace Varno.Battle.Tests;

public class HitTextTests : BattleFixture
{
    private void PlayInTheOpen() => Play("""
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        ..@...........................E.
        ################################
        ################################
        """, "E end");

    [Fact]
    public void A_shield_says_once_at_a_time_that_it_holds_and_nothing_while_shots_hurt()
    {
        PlayInTheOpen();
        void Hit(float x, int value, DamageType kind) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.SHOW_DAMAGE, new Vector2(x, 2), value, 0, kind);
        int Shown() => Scenes.FindAll<VisualDamage>().Count(hit => !hit.IsParked);
        for (int i = 0; i < 4; i++) Hit(8, 0, DamageType.Reduce);
        Assert.Equal(1, Shown());
        Hit(14, 0, DamageType.Reduce);
        Assert.Equal(2, Shown());
        Frames(40);
        Hit(8, 299, DamageType.Normal);
        Hit(8, 0, DamageType.Reduce);
        Assert.Equal(1, Shown());
    }

    /// <summary>A friend may fight on the floor above.</summary>
    [Fact]
    public void Nobody_reads_what_hits_whoever_is_above_the_picture()
    {
        PlayInTheOpen();
        float top = VarnoSceneManager.Instance.MainCamera!.Transform.Position.Y + StageHelper.Instance.fCameraHHalf;
        int Shown(float above, int side)
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.SHOW_DAMAGE, new Vector2(8, top + above), 116, side, DamageType.Normal);
            int shown = Scenes.FindAll<VisualDamage>().Count(hit => !hit.IsParked);
            Frames(40);
            return shown;
        }
        int hero = BulletScriptableObject.Instance.BulletLayerMaskPlayer;
        Assert.Equal((1, 0, 1, 0), (Shown(1, hero), Shown(2, hero), Shown(3, 0), Shown(4, 0)));
    }

    /// <summary>Over tall Wardens all numbers are as high as the picture lets them.</summary>
    [Theory]
    [InlineData(2, 299, DamageType.Zor, 8)]
    [InlineData(9, 1045, DamageType.Zor, 0)]
    [InlineData(9, 12045, DamageType.Normal, 0)]
    public void Quick_hits_leave_each_others_words_and_numbers_in_sight(float height, int value, DamageType kind, int apart)
    {
        PlayInTheOpen();
        for (int i = 0; i < 3; i++)
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.SHOW_DAMAGE, new Vector2(8, height), value, 0, kind);
            Frames(apart);
        }
        Rect[] shown = [.. Scenes.FindAll<VisualDamage>().Where(hit => !hit.IsParked).SelectMany(hit => hit.SceneObject.GetAllBelow<Text>()).Select(Letters)];
        Assert.Equal(6, shown.Length);
        for (int i = 0; i < shown.Length; i++) Assert.All(shown[(i + 1)..], other => Assert.False(shown[i].Cut(other) is { Width: > 0.05f, Height: > 0.05f }));

        static Rect Letters(Text text)
        {
            Vector2 half = text.PreferredSize with { Y = text.Style.Size * 0.7f } / 2 * text.Transform.WorldScale.X, middle = new(text.Transform.Position.X, text.Transform.Position.Y);
            return Rect.Between(middle - half, middle + half);
        }
    }
}
