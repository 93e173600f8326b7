namespace Varno.Game.Guild;

/// <summary>A guild's badge.</summary>
public sealed class CommonGuildBadge : Component
{
    /// <summary>The hue that requests and records tell. All guilds have the same.</summary>
    public const float BadgeColor = 0;

    [Bound] private ImageSpriteSwitcher _badge = null!;

    public int BadgeIndex { get => _badge.CurrentIndex; set => _badge.ChangeImage(value); }
    public int BadgeCount => _badge.Count;

    public void Setup(int badgeIndex, float color, float scale)
    {
        Transform.LocalScale = new(scale, scale, 1);
        BadgeIndex = badgeIndex;
    }

    public void Setup(int badgeIndex, float color) => BadgeIndex = badgeIndex;
}
