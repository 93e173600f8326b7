@echo off
rem Starts the game on Windows, with the options of ./play except --watch.
setlocal
cd /d "%~dp0"
set builder=tools\AssetBuilder\bin\Release\net10.0\Varno.AssetBuilder
if not exist .build mkdir .build
if not exist %builder%.exe goto build
%builder% unchanged .build\built src tools Directory.Build.props Directory.Build.targets Directory.Packages.props 2>nul
if %errorlevel%==0 goto play
:build
echo Building what is new
echo begun >.build\begun
dotnet build src\Desktop\Desktop.csproj -c Release -v q -clp:NoSummary -nodeReuse:false
if %errorlevel%==9009 echo Please install the .NET 10 SDK first; it brings the command dotnet.
if not %errorlevel%==0 goto end
move /y .build\begun .build\built >nul
:play
%builder% build assets .build\assets draft
if %errorlevel%==0 src\Desktop\bin\Release\net10.0\Varno.Desktop --assets .build\assets %*
:end
if not %errorlevel%==0 pause
