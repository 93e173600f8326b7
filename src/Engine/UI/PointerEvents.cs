using System.Numerics;

namespace Varno.Engine;

public sealed record PointerEvent(int Id, Vector2 Position, Vector2 Delta, Vector2 PressPosition, SceneObject? Target);

public interface IPointerDown { void OnPointerDown(PointerEvent e); }
public interface IPointerUp { void OnPointerUp(PointerEvent e); }
public interface IPointerClick { void OnPointerClick(PointerEvent e); }
public interface IPointerEnter { void OnPointerEnter(PointerEvent e); }
public interface IPointerExit { void OnPointerExit(PointerEvent e); }
public interface IBeginDrag { void OnBeginDrag(PointerEvent e); }
public interface IDrag { void OnDrag(PointerEvent e); }
public interface IEndDrag { void OnEndDrag(PointerEvent e); }

/// <summary>Brings pointer events to the UI.</summary>
public static class UiInput
{
    public static bool Enabled { get; set; } = true;
    public static bool IsOverUi(int pointer) => false;
    public static SceneObject? HitTest(Vector2 screen) => null;
    public static SceneObject? Selected { get; set; }
    internal static void Step() { }
}

/// <summary>Between world, screen and canvas.</summary>
public static class UiSpace { public static Vector2 FromWorld(Camera camera, Vector3 world, RectTransform canvas) => default; }

/// <summary>Marks a field that the layout fills with the node of its name.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class BoundAttribute : Attribute { public bool Optional { get; set; } }

/// <summary>Screens and shared parts from their layout files.</summary>
public static class Layouts
{
    /// <summary>Builds the layout and gives its root's component of class T. Missing nodes get a visible placeholder.</summary>
    public static T? Create<T>(string name, Transform parent) where T : Component => null;
    /// <summary>Every fault of a layout at once.</summary>
    public static IReadOnlyList<string> Check(string name) => [];
}
