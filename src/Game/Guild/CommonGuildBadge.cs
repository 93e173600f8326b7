namespace Varno.Game.Guild;

/// <summary>A guild's badge.</summary>
public sealed class CommonGuildBadge : Component
{
    [Bound] private ImageSpriteSwitcher _badge = null!;
    [Bound] private ImageColorController _badgeFrame = null!;

    public int BadgeIndex { get => _badge.CurrentIndex; set => _badge.ChangeImage(value); }
    public int BadgeCount => _badge.Count;
    /// <summary>The frame's hue. All guilds have the same.</summary>
    public float BadgeColor => _badgeFrame.ColorH;

    public void Setup(int badgeIndex, float color, float scale)
    {
        Transform.LocalScale = new(scale, scale, 1);
        BadgeIndex = badgeIndex;
    }

    public void Setup(int badgeIndex, float color) => BadgeIndex = badgeIndex;
}
