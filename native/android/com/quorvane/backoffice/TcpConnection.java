package com.quorvane.backoffice;

import java.io.IOException;
import java.io.InputStream;
import java.net.InetSocketAddress;
import java.net.Socket;
import java.util.Arrays;
import java.util.concurrent.LinkedBlockingQueue;
import java.util.concurrent.ThreadPoolExecutor;
import java.util.concurrent.TimeUnit;
import java.util.function.Consumer;

/** One connection. Opening, reading and writing hold up the thread that calls them. */
final class TcpConnection {

    /** Runs what writes, one after the other. Its thread ends by itself when there is nothing to do. */
    final ThreadPoolExecutor writes = new ThreadPoolExecutor(1, 1, 5, TimeUnit.SECONDS, new LinkedBlockingQueue<>());

    private final Socket socket = new Socket();
    private volatile boolean closed;

    TcpConnection() {
        writes.allowCoreThreadTimeOut(true);
    }

    void open(String address, int port, int seconds) throws IOException {
        try {
            socket.connect(new InetSocketAddress(address, port), seconds * 1000);
        } catch (IOException | RuntimeException error) {
            close();
            throw error;
        }
    }

    /** Hands over what comes in. Returns when either side has closed the connection. */
    void read(Consumer<byte[]> heard) throws IOException {
        try {
            InputStream input = socket.getInputStream();
            byte[] buffer = new byte[8192];
            int length;
            while ((length = input.read(buffer)) >= 0) {
                heard.accept(Arrays.copyOf(buffer, length));
            }
        } catch (IOException error) {
            if (!closed) throw error;
        } finally {
            close();
        }
    }

    void write(byte[] bytes) throws IOException {
        socket.getOutputStream().write(bytes);
    }

    /** Whatever another thread is doing with the connection ends with an error. */
    void close() {
        closed = true;
        try {
            socket.close();
        } catch (IOException ignored) {
            // It is gone either way.
        }
    }
}
