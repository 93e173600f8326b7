using System.Numerics;

namespace Varno.Engine;

/// <summary>Something that a pointer does, in pixels of the screen, y up.</summary>
public sealed record PointerEvent(int Id, Vector2 Position, Vector2 Delta, Vector2 PressPosition, SceneObject? Target);

/// <summary>Hears when a pointer presses it or something on it.</summary>
public interface IPointerDown { /// <summary>It was pressed.</summary>
    void OnPointerDown(PointerEvent e); }
/// <summary>Hears when the pointer that pressed it lets go, wherever that is.</summary>
public interface IPointerUp { /// <summary>It was let go.</summary>
    void OnPointerUp(PointerEvent e); }
/// <summary>Hears when it is pressed and let go without a drag.</summary>
public interface IPointerClick { /// <summary>It was clicked.</summary>
    void OnPointerClick(PointerEvent e); }
/// <summary>Hears when a pointer comes over it.</summary>
public interface IPointerEnter { /// <summary>A pointer is over it now.</summary>
    void OnPointerEnter(PointerEvent e); }
/// <summary>Hears when a pointer leaves it.</summary>
public interface IPointerExit { /// <summary>The pointer is gone.</summary>
    void OnPointerExit(PointerEvent e); }
/// <summary>Hears when a drag begins on it.</summary>
public interface IBeginDrag { /// <summary>A drag begins.</summary>
    void OnBeginDrag(PointerEvent e); }
/// <summary>Hears of every move of a drag that began on it.</summary>
public interface IDrag { /// <summary>The pointer moved.</summary>
    void OnDrag(PointerEvent e); }
/// <summary>Hears when such a drag ends.</summary>
public interface IEndDrag { /// <summary>The pointer was let go.</summary>
    void OnEndDrag(PointerEvent e); }
/// <summary>Hears when the wheel turns over it.</summary>
public interface IWheel { /// <summary>The wheel turned, up is positive.</summary>
    void OnWheel(float turn); }
