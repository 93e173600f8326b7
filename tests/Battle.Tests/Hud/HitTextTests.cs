namespace Varno.Battle.Tests;

public class HitTextTests : BattleFixture
{
    [Fact]
    public void Quick_hits_leave_each_others_words_and_numbers_in_sight()
    {
        Play("""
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
        for (int i = 0; i < 3; i++)
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.SHOW_DAMAGE, new Vector2(8, 2), 299, 0, VisualDamage.DamageType.Zor);
            Frames(8);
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
