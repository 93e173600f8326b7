using Raylib_cs;

namespace Varno.Engine;

/// <summary>Where the graphics card draws to at this moment.</summary>
[OutlivesReset("what the window and its drawing hold")]
internal static class Targets
{
    public static int Width { get; private set; }
    public static int Height { get; private set; }
    /// <summary>What stands for the screen while the world is drawn small; null for the window itself.</summary>
    public static RenderTexture? Screen { get; set; }

    /// <summary>The graphics card's number of what is drawn to; 0 for the window.</summary>
    public static uint Frame { get; private set; }
    /// <summary>What is drawn to will be laid over something else.</summary>
    public static bool IsSeeThrough { get; private set; }

    /// <summary>Draws to a texture, or to the window.</summary>
    public static void Use(RenderTexture? target)
    {
        (Frame, IsSeeThrough) = (target?.Frame ?? 0, target is not null && target != Screen);
        if (target is null)
        {
            Rlgl.DisableFramebuffer();
            (Width, Height) = (Engine.Screen.Width, Engine.Screen.Height);
        }
        else
        {
            Rlgl.EnableFramebuffer(target.Frame);
            (Width, Height) = (target.Width, target.Height);
        }
        Rlgl.Viewport(0, 0, Width, Height);
    }
}
